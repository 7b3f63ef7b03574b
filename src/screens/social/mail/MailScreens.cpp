/*
 * Enters the mailbox and the two red packet screens into the component table by name.
 */
#include "families/MailScreens.h"
#include "screens/social/mail/RedPackets.h"
#include "screens/social/mail/UI_Mail.h"

void AddMailScreens(ComponentTable& all)
{
    all.Add<UI_GetRedpacket>("UI_GetRedpacket");
    all.Add<UI_Mail>("UI_Mail");
    all.Add<UI_Redpacket>("UI_Redpacket");
}
