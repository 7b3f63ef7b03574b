/*
 * Handles the replies about books: the outcome of raising an entry is passed on as an event, and
 * the awards of each book are gathered in BookManager, from where listeners can read them.
 */
#include "families/BookMessages.h"
#include "core/events/Collections.h"
#include "features/collections/BookManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "util/text/ServerText.h"

namespace {

/// An entry is raised; its new level comes with its unit.
struct Action2557 final : Message<Action2557, 2557> {
    static constexpr Field Request[] = { { "itemID", Int32 } };
    static constexpr Field Reply[] = { { "success", Int32 }, { "itemID", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        const auto result = MakePtr<EventBookParam>();
        // The number becomes a flag here, and the event is sent for a failure too, so listeners
        // must look at it.
        result->succes = reply.Get<int>("success") > 0;
        result->itemId = reply.Get<int>("itemID");
        SendEvent(EID_RefreshBookInfo, result);
    }
};

struct Action2617 final : Message<Action2617, 2617> {
    static constexpr Field Book[] = { { "bookId", Int32 }, { "awards", String } };
    static constexpr Field Reply[] = { { "Children_1", List, Book }, { "notify", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        for (const ActionResult& book : reply.GetList()) {
            for (const int award : ServerText::Numbers(book.Get<std::string>("awards"))) {
                // Awards are only ever added. If a book holds 1 and 2 and the reply names 2 and 3,
                // it ends with 1, 2 and 3, so a repeated reply changes nothing.
                std::vector<int>& known = BookManager::Instance().bookAwardDic[book.Get<int>("bookId")];
                if (std::ranges::count(known, award) == 0) {
                    known.push_back(award);
                }
            }
        }
        if (reply.Get<int>("notify") > 0) {
            SendEvent(EID_GetBookAward);
        }
    }
};

}

void AddBookMessages(ActionFactory& factory) { factory.Add<Action2557, Action2617>(); }
