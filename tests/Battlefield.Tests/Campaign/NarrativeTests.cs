using Battlefield.Battles;
using Battlefield.Campaign.Story;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Engine;
using Varrow.EngineRuntime;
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

    /// <summary>If this fails, he never warns a player whose village burns, or asks for people who are on their way.</summary>
    [Fact]
    public void The_narrator_sees_what_happens_in_a_battle()
    {
        Field.Open("Shatoy");
        var commander = Game.Scene.First<Commander>()!;
        var village = commander.LocalVillage!;
        CampaignNarrativeObserver observer = new(commander, Find.All<EnemyCamp>(), flank: null);
        observer.Resume();
        var before = observer.Read();
        var tower = Field.RaiseTower(village);
        tower.SetOwnerVillage(village);
        village.SpawnWarriors(WarriorType.Archer, tower.Get<WarriorDestination>(), 1);
        village.Get<DamageReceiverComponent>()!.ApplyDamage(new(.7f * village.Get<HealthComponent>()!.MaxHealth));
        var now = observer.Read();
        observer.Suspend();
        Assert.Equal((false, 0, 1f), (before.TroopsDispatched, before.OwnedTowers, before.VillageHealthFraction));
        Assert.Equal((true, 1), (now.TroopsDispatched, now.OwnedTowers));
        Assert.Equal(.3f, now.VillageHealthFraction, .01f);
    }

    /// <summary>The narrator tells players when a camp wakes, which a table decides. If this fails, he misleads them.</summary>
    [Fact]
    public void The_narrator_names_the_right_level_at_which_a_camp_wakes()
    {
        Assert.Contains($"wakes at {Wakes("Tutorial")} total", CampaignNarrativeCatalog.CreateSession("Tutorial").ReferenceHelp.Body);
        Assert.Contains($"reach {Wakes("NohchKeloy")} total", CampaignNarrativeCatalog.CreateSession("NohchKeloy").ReferenceHelp.Body);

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
