/*
 * Shows the HTML pages of the server and carries out what is sent from them. Show reads a page by
 * its name, fills in the players and the plan, and sets it into the common frame; Submit takes out
 * a subscription or accepts an answered survey for the player of the call. OpenSurvey decides
 * which survey is still to be answered, and LocatePages makes the links in the world's tables
 * point to this server.
 */
#include "standin/pages.h"

#include <QString>
#include <algorithm>

#include <fmt/core.h>

#include "api/records/all.h"
#include "engine/files.h"
#include "standin/goods.h"
#include "standin/newcomers.h"
#include "standin/periods.h"
#include "standin/perks.h"

namespace standin {

namespace {

// A name that is missing gives an empty text, which PlanIn then reads as the number 0.
std::string ValueOf(const Pages::Query& query, std::string_view name) {
  auto found = std::ranges::find(query, name, &std::pair<std::string, std::string>::first);
  return found == query.end() ? "" : found->second;
}

one<SubscriptionMaster> PlanIn(const GameWorld& world, const Pages::Query& query) {
  return world.With<&SubscriptionMaster::PlatformSubscriptionMasterId>(std::atoll(ValueOf(query, "plan").c_str()));
}

// Replaces the first occurrence only, and returns a page without the placeholder unchanged.
std::string Fill(std::string page, const std::string& place, const std::string& text) {
  auto at = page.find(place);
  return at == page.npos ? page : page.replace(at, place.size(), text);
}

}  // namespace

// Only letters and underscores are accepted, so a name cannot hold dots or slashes that lead out
// of the folder. A refused name and a missing file both give an empty text, which Show takes as no
// page.
std::string Pages::Read(const std::string& name) const {
  bool isPlain = std::ranges::all_of(name, [](unsigned char letter) { return std::isalpha(letter) || letter == '_'; });
  return isPlain ? Files::Read(folder + name + ".html").value_or("") : "";
}

std::string Pages::Tell(const std::string& message) const { return Fill(Read("frame"), "{{page}}", message); }

std::optional<std::string> Pages::Show(const std::string& name, const Query& query) const {
  auto page = Read(name);
  if (page.empty()) return std::nullopt;
  auto plan = PlanIn(world, query);
  return Tell(Fill(Fill(page, "{{players}}", Players()), "{{plan}}", std::string(plan->Name)));
}

/// Who has played last comes first, and is most likely the one who is looking.
std::string Pages::Players() const {
  std::vector<std::pair<i64, std::string>> options;
  for (auto& [code, player] : everyone.Players) {
    if (IsNeighbour(code)) continue;
    // Names are free text, so they are escaped before they become part of the HTML.
    auto name = QString::fromStdString(player.All<User>().front()->Name.Raw()).toHtmlEscaped().toStdString();
    // The time is negated so that plain sorting puts the latest first: -200 comes before -100.
    options.emplace_back(-player.Remembered().LastSeen, fmt::format("<option value=\"{}\">{}</option>", code, name));
  }
  std::ranges::sort(options);
  std::string all;
  for (auto& [seen, option] : options) all += option;
  return all;
}

void Pages::Submit(Call& call, const std::string& name, const Query& query) {
  if (name == "subscription") {
    auto plan = Known(PlanIn(call.world, query));
    auto isHeld = [&](auto& own) { return own.SubscriptionMasterId == plan->Id && !own.IsClosed; };
    if (call.player.First<Subscription>(isHeld)) throw Refusal{"subscription", "購入済みのサブスクリプションです"};
    Subscribe(call, plan->Id);
  } else if (name == "survey") {
    auto survey = OpenSurvey(call);
    // OpenSurvey finds nothing in two cases: no survey is running, or the player has answered
    // those that are. This tells them apart, so that each gets its own message.
    bool isOver = !call.world.First<SurveyMaster>(
        [&](auto& known) { return IsBetween(call.now, known.StartDate, known.EndDate); });
    if (isOver) throw Refusal{"survey", "アンケートの受付は、終わりました。ごめんなさい！"};
    if (!survey) throw Refusal{"survey", "アンケートは、もうおくってあります。ありがとうございます！"};
    // From here on OpenSurvey passes over this survey, so it is rewarded once.
    call.player.Remember().SurveysAnswered.push_back(survey->Id);
    Send(call, PresentForAnswers, {*survey->RewardPackageMasterId});
  }
}

// Where several run at the same time, the first unanswered one is given, and the next one follows
// after its answer.
one<SurveyMaster> OpenSurvey(const Call& call) {
  return call.world.First<SurveyMaster>([&](auto& survey) {
    return IsBetween(call.now, survey.StartDate, survey.EndDate) &&
           !std::ranges::count(call.player.Remembered().SurveysAnswered, survey.Id);
  });
}

// Only addresses that begin with a slash are completed, so the server has to come without one at
// its end. Others stay as they are.
void LocatePages(GameWorld& world, const std::string& server) {
  auto locate = [&](text& url) {
    if (std::string path(url); path.starts_with('/')) url = server + path;
  };
  for (auto& known : world.All<SurveyMaster>()) {
    // The row is changed as a copy and put back, here and in both loops below.
    auto survey = *known;
    locate(survey.Url);
    world.Put(survey);
  }
  for (auto& known : world.All<PlatformSubscriptionMaster>()) {
    auto offer = *known;
    locate(offer.VantorClientNormalUrl);
    world.Put(offer);
  }
  for (auto& known : world.All<ArticleAnnouncementMaster>()) {
    auto article = *known;
    for (auto& part : article.Elements) locate(part.Edit().Url);
    world.Put(article);
  }
}

}  // namespace standin
