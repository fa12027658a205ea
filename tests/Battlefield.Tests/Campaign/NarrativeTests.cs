using Battlefield.Battles;
using Battlefield.Campaign.Story;
using Battlefield.Scenes;
using Varrow.Interface;

namespace Battlefield.Tests;

public sealed class NarrativeTests
{
    private static readonly CampaignNarrativeSnapshot Quiet = new() { RoadClear = true };

    /// <summary>A beginner who does what each lesson asks of him.</summary>
    [Fact]
    public void Lessons_follow_what_the_player_does_and_every_text_can_be_read()
    {
        var narrator = CampaignNarrativeCatalog.CreateSession("Shatoy");
        Assert.Equal("arrival", Tell(Quiet, 0));
        Assert.Equal("arrival", Tell(Quiet with { SelectedTower = true, SelectedRuin = true }, 14.9));
        Assert.Equal("select-tower", Tell(Quiet, 15));
        Assert.Equal("raise-tower", Tell(Quiet with { SelectedTower = true, SelectedRuin = true }, 30));
        var sent = Quiet with { TroopsDispatched = true };
        Assert.Equal("troops-on-road", Tell(sent, 45));
        var built = sent with { OwnedTowers = 1, HighestLevel = 1 };
        Assert.Equal("tower-built", Tell(built, 60));
        Assert.Equal("garrison", Tell(built, 75));
        var manned = built with { GarrisonedArchers = 1 };
        Assert.Equal("archers-posted", Tell(manned, 90));
        Assert.Equal("upgrade", Tell(manned, 105));
        var raided = manned with { Wave = 1, RoadClear = false, VillageHealthFraction = .3f };
        Assert.Equal("upgrade", Tell(raided, 119));
        Assert.Equal("village-danger", Tell(raided, 120));
        Assert.Equal("first-raid", Tell(raided, 135));
        Assert.Equal("", Tell(raided with { Ended = true }, 136));
        Assert.Equal("", Tell(raided, 160));

        string Tell(CampaignNarrativeSnapshot facts, double now) => narrator.Evaluate(facts, now)?.Id ?? "";
    }

    [Fact]
    public void A_raid_is_announced_at_once_unless_the_player_is_reading()
    {
        var narrator = CampaignNarrativeCatalog.CreateSession("Shatoy");
        var built = Quiet with { TroopsDispatched = true, OwnedTowers = 1, HighestLevel = 1 };
        var raided = built with { Wave = 1, RoadClear = false };
        Assert.Equal("tower-built", narrator.Evaluate(built, 0, isRead: false)!.Id);
        Assert.Equal("tower-built", narrator.Evaluate(raided, 10, isRead: true)!.Id);
        Assert.Equal("tower-built", narrator.Evaluate(raided, 24, isRead: true)!.Id);
        Assert.Equal("first-raid", narrator.Evaluate(raided, 24.2, isRead: false)!.Id);
        Assert.Equal("village-hit", narrator.Evaluate(raided with { VillageHealthFraction = .9f }, 25, isRead: false)!.Id);
    }

    /// <summary>Late news would speak of quiet roads as the next raid sets out, and ask for people whom the player has long sent.</summary>
    [Fact]
    public void A_player_who_reads_nothing_gets_news_while_it_is_new()
    {
        var narrator = CampaignNarrativeCatalog.CreateSession("Shatoy");
        var built = Quiet with { TroopsDispatched = true, OwnedTowers = 1, HighestLevel = 1 };
        Assert.Equal("tower-built", narrator.Evaluate(built, 0, isRead: false)!.Id);
        Assert.Equal("tower-upgraded", narrator.Evaluate(built with { HighestLevel = 2 }, 5, isRead: false)!.Id);
        var stormed = built with { HighestLevel = 2, CapturedCamps = 1 };
        Assert.Equal("camp-captured", narrator.Evaluate(stormed, 10, isRead: false)!.Id);
        var raided = stormed with { Wave = 1, RoadClear = false };
        Assert.Equal("first-raid", narrator.Evaluate(raided, 12, isRead: false)!.Id);
        Assert.Equal("first-raid", narrator.Evaluate(raided, 19, isRead: false)!.Id);
        Assert.Equal("first-raid", narrator.Evaluate(raided with { RoadClear = true, RaidNear = true }, 19.5, isRead: false)!.Id);
        Assert.Equal("breathing-room", narrator.Evaluate(raided with { RoadClear = true }, 20, isRead: false)!.Id);
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(1, true)]
    public void The_first_tower_is_no_news_after_others_have_been_built_or_lost(int towers, bool hasLost)
    {
        var narrator = CampaignNarrativeCatalog.CreateSession("NohchKeloy");
        var raided = Quiet with { TroopsDispatched = true, OwnedTowers = 1, HighestLevel = 1, Wave = 1, RoadClear = false };
        Assert.Equal("first-raid", narrator.Evaluate(raided, 0)!.Id);
        HashSet<string> told = [];
        for (var now = 15; now < 120; now += 15)
            told.Add(narrator.Evaluate(raided with { OwnedTowers = towers, TowerLost = hasLost }, now)?.Id ?? "");
        Assert.DoesNotContain("tower-built", told);
    }

    [Fact]
    public void Nobody_is_said_to_be_on_the_way_to_a_tower_that_has_fallen()
    {
        var narrator = CampaignNarrativeCatalog.CreateSession("Shatoy");
        var lost = Quiet with { TroopsDispatched = true, TowerLost = true };
        Assert.Equal("tower-lost", narrator.Evaluate(lost, 0)!.Id);
        Assert.Equal("select-tower", narrator.Evaluate(lost, 15)!.Id);
    }

    [Fact]
    public void A_countdown_goes_on_while_it_is_read()
    {
        var narrator = CampaignNarrativeCatalog.CreateSession("NohchKeloy");
        var mobilizing = Quiet with { Flank = FlankNarrativeState.Mobilizing, FlankRequired = 8, FlankLevels = 8 };
        Assert.EndsWith("in 20s.", narrator.Evaluate(mobilizing with { FlankSeconds = 20 }, 0)!.Body);
        Assert.EndsWith("in 12s.", narrator.Evaluate(mobilizing with { FlankSeconds = 12 }, 8)!.Body);
        Assert.EndsWith("in 0s.", narrator.Evaluate(mobilizing with { FlankSeconds = -1 }, 21)!.Body);
        Assert.Equal("flank-active", narrator.Evaluate(mobilizing with { Flank = FlankNarrativeState.Active }, 22)!.Id);
        Assert.Throws<ArgumentOutOfRangeException>(() => narrator.Evaluate(mobilizing, 21));
    }

    [Fact]
    public void A_player_who_opens_the_page_late_reads_no_countdown_to_a_raid_that_has_come()
    {
        var narrator = CampaignNarrativeCatalog.CreateSession("NohchKeloy");
        var mobilizing = Quiet with { Flank = FlankNarrativeState.Mobilizing, FlankRequired = 8, FlankLevels = 8 };
        narrator.Evaluate(mobilizing with { FlankSeconds = 20 }, 0, isRead: false);
        Assert.EndsWith("in 2s.", narrator.Evaluate(mobilizing with { FlankSeconds = 2 }, 18, isRead: true)!.Body);
        Assert.Equal("flank-active", narrator.Evaluate(mobilizing with { Flank = FlankNarrativeState.Active }, 20, isRead: true)!.Id);
    }

    [Theory]
    [InlineData("Shatoy", "camp sleeps")]
    [InlineData("Tutorial", "camp wakes")]
    public void Nobody_is_told_of_a_sleeping_camp_after_it_has_woken_or_fallen(string village, string sleeping)
    {
        var narrator = CampaignNarrativeCatalog.CreateSession(village);
        narrator.Evaluate(Quiet, 0);
        Assert.Contains(sleeping, narrator.ReferenceHelp.Body);
        narrator.Evaluate(Quiet with { CampStirred = true }, 1);
        Assert.DoesNotContain(sleeping, narrator.ReferenceHelp.Body);
    }

    [Fact]
    public void A_player_who_turned_back_to_an_earlier_page_stays_there()
    {
        var (script, history) = (CampaignNarrativeCatalog.CreateSession("Shatoy"), new NarrativeHistory());
        history.Record(script.Evaluate(Quiet, 0), script.ReferenceHelp);
        history.Record(script.Evaluate(Quiet, 15), script.ReferenceHelp);
        Assert.Equal("select-tower", history.Current!.Id);
        history.Previous();
        history.Record(null, script.ReferenceHelp);
        history.Record(null, script.ReferenceHelp);
        Assert.Equal(("arrival", 1, 3), (history.Current!.Id, history.Position, history.Count));
    }

    [Theory]
    [InlineData("At {hour} they come.")]
    [InlineData("A lone } brace.")]
    [InlineData(" ")]
    public void Texts_with_unknown_places_are_refused(string text) =>
        Assert.Throws<ArgumentException>(() => new NarrativeLine(NarrativeBeat.Boss, "Title", text));

    /// <summary>The narrator tells players when a camp wakes, which a table decides. If this fails, he misleads them.</summary>
    [Fact]
    public void The_narrator_names_the_right_level_at_which_a_camp_wakes()
    {
        Assert.Contains($"wakes at {Wakes("Tutorial")} total", CampaignNarrativeCatalog.CreateSession("Tutorial").ReferenceHelp.Body);

        static int Wakes(string scene) => BattleTable.Of(scene).Camps.Single(static camp => camp.AggroTowerLevels > 0).AggroTowerLevels;
    }

    [Fact]
    public void The_narrator_has_translated_texts_for_every_village()
    {
        TranslationCatalog russian = new(UiLocalization.Entries);
        foreach (var scene in BattleScenes.Names)
        {
            var narrator = CampaignNarrativeCatalog.CreateSession(scene);
            var arrival = narrator.Evaluate(Quiet with { FlankRequired = 8 }, 0)!;
            foreach (var text in new[] { arrival.Title, arrival.Body, narrator.ReferenceHelp.Title, narrator.ReferenceHelp.Body })
                Assert.NotEqual(text, russian.Translate(text));
        }
    }
}
