/*
 * Registers an answer for a number of the phone's methods by name. The handlers made here return
 * an empty string; what they have to tell goes back as messages through Phone::Receive, sent from
 * within the handler.
 */
#include "standin/DesktopPhone.h"

#include "engine/host/Machine.h"
#include "engine/host/Phone.h"
#include "engine/storage/Files.h"
#include "standin/shops/paying/DesktopStore.h"
#include "standin/social/feed/PhotoStorage.h"
#include "ui/kit/Boxes.h"

namespace {

// Wraps an act without a result into a handler that returns a string, as the phone wants it.
void Answer(std::string_view method, std::function<void(const Phone::Arguments&)> act)
{
    Phone::Instance().Answer(method, [act = std::move(act)](const Phone::Arguments& arguments) {
        act(arguments);
        return std::string();
    });
}

/// A method that is answered by one message.
void Answer(std::string_view method, std::string_view message, std::string_view text = {})
{
    // The capture copies the views, not their characters, so that the texts have to outlive the
    // handler. The literals passed below do.
    Answer(method, [=](const Phone::Arguments&) { Phone::Instance().Receive(message, text); });
}

}

void StandInForThePhone(bool developer)
{
    Answer("InitSDKs", [developer](const Phone::Arguments&) {
        Phone& phone = Phone::Instance();
        phone.Receive("UpdateMyAndroidSystemInfo", Machine::OperatingSystem());
        phone.Receive("IsWXInstalled", "0");
        phone.Receive("IsQQInstalled", "0");
        phone.Receive("UPDATE_OPEN_GM", developer ? "1" : "0");
    });
    Answer("copyTextToClipboard", [](const Phone::Arguments& text) { Machine::SetClipboard(text.at(0)); });
    Answer("NativeShare", [](const Phone::Arguments& share) {
        // There is nobody to share with: the first and third arguments go to the clipboard, parted
        // by a space, and success is told at once.
        Machine::SetClipboard(share.at(0) + " " + share.at(2));
        Phone::Instance().Receive("OnNativeShareSuccess");
    });
    Answer("GetPermissionWriteRead", "onPermissionResult", "100");
    // The counter lives on the heap because a lambda that isn't mutable can't change its own
    // captures. It starts at 0, so that the first pick takes sample 0 and the next sample 1.
    Answer("OpenImagePicker", [picked = std::make_shared<int>()](const Phone::Arguments&) {
        constexpr int kNoAlbum = 21227;
        Kit::Say(Kit::Words(kNoAlbum));
        const std::string path = Files::DataRoot() + "/picked.png"; // a desktop has no album: samples take turns
        // Written before the message goes out, which tells the file's path.
        Files::Write(path, PhotoStorage::Sample((*picked)++));
        Phone::Instance().Receive("OnImagePickerImageLoad", path);
    });
    Answer("QUILLET_SDK_SHOWPRIVACY", [](const Phone::Arguments&) {
        constexpr int kNoTerms = 21226;
        Kit::Tell(Kit::Words(kNoTerms));
    });
    Answer("QUILLET_SDK_LOGIN", "QUILLET_SDK_LOGIN_RESULT", "LOGIN_FAIL");
    Answer("QUILLET_SDK_LOGOUT", "QUILLET_SDK_LOGOUT");
    Answer("QUILLET_SDK_PHONE_BIND", "QUILLET_SDK_BINDPHONE_RESULT", "FAIL");
    StandInForTheStore();
}
