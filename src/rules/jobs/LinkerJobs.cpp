#include "rules/jobs/LinkerJobs.h"

namespace vaylorn {

void QualityIndex::Link(Quality& quality) {
    // What lies in a container stays named, even if the content has lost its quality.
    if (quality.Amounts) {
        for (const Shared<QualityAmount>& amount : quality.Amounts) {
            if (const Shared<Quality> linked = Refer(amount->Quality->Id)) amount->Quality = linked;
        }
    }
    RelinkAll(quality.Possessions);
    Relink(quality.QualityLink1);
    Relink(quality.QualityLink2);
    Relink(quality.QualityLink3);
}

void MarketLinker::Link(Market& market) {
    // Prices are looked up in all markets at once, and one that leaves its lists out must not end that.
    if (!market.Stalls) market.Stalls = List<Shared<MarketStall>>::Empty();
    for (const Shared<MarketStall>& stall : market.Stalls) {
        if (!stall->Offers) stall->Offers = List<Shared<MarketOffer>>::Empty();
        for (const Shared<MarketOffer>& offer : stall->Offers) {
            _qualities.Relink(offer->Quality);
            _qualities.Relink(offer->SecondQuality);
        }
        _qualities.RelinkAll(stall->Requirements);
    }
}

void StoryContextIndex::Link(StoryContext& context) {
    _groups.Relink(context.Group);
    _decks.Relink(context.Deck);
    _markets.Relink(context.Market);
}

void StoryContextRuleJob::Link(StoryContextRule& rule) {
    _contexts.Relink(rule.Context);
    _qualities.RelinkAll(rule.Effects);
    _qualities.RelinkAll(rule.Requirements);
}

void VentureJob::Link(Venture& venture) {
    if (!venture.Quality) return;
    _qualities.RelinkAll(venture.Requirements);
    _qualities.RelinkAll(venture.Effects);
    _contexts.Relink(venture.Context);
    _qualities.Relink(venture.Quality);
    if (!venture.Options) return;
    for (const Shared<VentureOption>& option : venture.Options) {
        _qualities.RelinkAll(option->Effects);
        _qualities.RelinkAll(option->Requirements);
        option->Venture = HandleOf(venture);
    }
}

void QualityMilestoneJob::Link(QualityMilestone& milestone) {
    _qualities.RelinkAll(milestone.Requirements);
    _qualities.Relink(milestone.Quality);
}

}  // namespace vaylorn
