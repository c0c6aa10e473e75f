/*
 * Keeps the list of waiting notifications in memory, with a copy of the lasting ones in the
 * settings. Schedule and Cancel change the list and write the copy; each update takes out what has
 * come due, logs it and, while the game is in the background, has a worker thread show it on the
 * desktop. The first use of the list reads back what an earlier start left.
 */
#include "engine/device/notifications.h"

#include <spawn.h>
#include <sys/wait.h>

#include "data/json.h"
#include "data/utc_time.h"
#include "engine/core/instances.h"
#include "engine/core/log.h"
#include "engine/core/registration.h"
#include "engine/core/settings.h"
#include "engine/core/worker.h"
#include "engine/device/foreground.h"

namespace {

constexpr const char* kSetting = "notifications";

NotificationChannel s_channel;

std::vector<Notification> Read() {
    std::vector<Notification> read;
    const Json kept = Json::ParseOrNull(Settings::GetText(kSetting));
    for (const Json& json : kept.elements()) {
        Notification one{json["id"].ToInt(), json["title"].ToText(), json["body"].ToText(), json["time"].ToInt64()};
        // Write keeps only those with this flag, so everything read had it. Without it the next
        // Write would lose them.
        one.reschedule = true;
        one.smallIcon = json["smallIcon"].ToText();
        one.largeIcon = json["largeIcon"].ToText();
        if (json.Has("badge")) one.badgeNumber = json["badge"].ToInt();
        // What came due while the program was not running is dropped, not shown late.
        if (one.deliveryTime > UtcNow()) read.push_back(std::move(one));
    }
    return read;
}

void Write(const std::vector<Notification>& pending) {
    Json list = Json::Array();
    for (const Notification& one : pending) {
        if (!one.reschedule) continue;
        Json json =
            Json::Object({{"id", one.id}, {"title", one.title}, {"body", one.body}, {"time", one.deliveryTime}});
        json["smallIcon"] = one.smallIcon;
        json["largeIcon"] = one.largeIcon;
        if (one.badgeNumber) json["badge"] = *one.badgeNumber;
        list.Add(std::move(json));
    }
    Settings::Set(kSetting, list.Dump());
}

// Without a shell between, so that a text is only ever a text.
void ShowOnDesktop(const Notification& notification) {
    // Starting the command and waiting for its end happen on this thread, so no frame is held up.
    static Worker s_worker;
    // Copies, since the notification may be gone when the work begins. The channel's name is also
    // read here, on the calling thread, and not on the worker.
    s_worker.Do([title = notification.title, body = notification.body, sender = s_channel.name] {
        const std::string name = "--app-name=" + sender;
        // After "--" nothing counts as an option, so a title such as "-5 pearls" stays a title.
        const char* const call[] = {"notify-send", name.c_str(), "--", title.c_str(), body.c_str(), nullptr};
        pid_t process = 0;
        if (posix_spawnp(&process, call[0], nullptr, nullptr, const_cast<char* const*>(call), environ) == 0)
            waitpid(process, nullptr, 0);
    });
}

void Deliver(std::vector<Notification>& pending) {
    std::vector<Notification> due;
    // The time is taken once, so all entries are measured against the same moment. One that is due
    // exactly now goes out.
    std::erase_if(pending, [&, now = UtcNow()](const Notification& one) {
        if (one.deliveryTime > now) return false;
        due.push_back(one);
        return true;
    });
    // Leaves before Write, so the settings are touched only when something was taken out.
    if (due.empty()) return;
    Write(pending);
    for (const Notification& one : due) {
        Log::Info("Notification {}: {}", one.id, one.title);
        if (!Foreground::Get()) ShowOnDesktop(one);
    }
}

// The settings are read once, when the instance is made. From then on `all` is what counts.
struct Pending final : ProcessInstance<Pending> {
    std::vector<Notification> all = Read();

    void OnUpdate() override { Deliver(all); }
};

}  // namespace

void Notifications::SetChannel(const NotificationChannel& channel) {
    s_channel = channel;
    Pending::instance();  // what the last start has left is watched from now on
}

void Notifications::Schedule(const Notification& notification) {
    std::vector<Notification>& pending = Pending::instance().all;
    // Removed first and then added at the end, so an id is in the list once and a replaced one
    // moves to the back.
    std::erase_if(pending, [&](const Notification& one) { return one.id == notification.id; });
    pending.push_back(notification);
    Write(pending);
}

void Notifications::Cancel(int id) {
    std::vector<Notification>& pending = Pending::instance().all;
    // The number removed decides: 0 for an unknown id, and then nothing is written.
    if (std::erase_if(pending, [&](const Notification& one) { return one.id == id; })) Write(pending);
}

const std::vector<Notification>& Notifications::pending() {
    return Pending::instance().all;
}
