using Engine;
using Engine.Canvas;
using Engine.Input;
using Roguelike.Developer;
using Roguelike.Foes;
using Roguelike.Hud;
using Roguelike.Maps;
using Roguelike.Run;
using Roguelike.Scenes;
using Varrow.EngineRuntime;
using Varrow.Interface;

namespace Roguelike.Tests.Run;

/// <summary>The shipped game, played by its buttons from the title to the hero's death and back to the title.</summary>
public sealed class WholeRunTests : IDisposable
{
    private readonly List<RunState> states = [];
    private readonly Valley valley;
    private RoguelikeGameController run = null!;

    public WholeRunTests()
    {
        Game.SceneLoaded += Follow;
        valley = new();
        // A press counts only when the player has seen the title.
        Valley.Pass(40);
    }

    public void Dispose()
    {
        Game.SceneLoaded -= Follow;
        valley.Dispose();
        UiLocalization.Select(UiLanguage.English);
    }

    /// <param name="pad">Whether the player has only a gamepad, and plays in Russian.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Buttons_lead_from_the_title_through_wave_hoard_pause_and_death_to_a_new_title(bool pad)
    {
        var (start, pick, pause, again) = pad
            ? (GamepadMap.A, GamepadMap.A, GamepadMap.Start, GamepadMap.Start) : (Key.Return, Key.Digit1, Key.Escape, Key.R);
        if (pad) UiLocalization.Select(UiLanguage.Russian);
        var stones = MetaSave.Current.Stones;
        Valley.Tap(start);
        Assert.Equal(RunState.Playing, run.State);

        Valley.Until(() => run.Waves!.AliveCount > 0, "a wave");
        var hoard = false;
        run.Waves!.OnChestUnsealed += _ => hoard = true;
        Valley.Until(() =>
        {
            foreach (var foe in Find.All<Foe>()) Slay(foe);
            return hoard;
        }, "an open hoard");
        // A crash must cost no more than the current wave.
        Assert.True(MetaSave.Current.Stones > stones);

        var chest = Find.First<RewardChest>()!;
        var boons = run.Hero!.Stats.Acquired.Count;
        Valley.Until(() =>
        {
            run.Hero!.Transform.Position = chest.Transform.Position;
            return Shows("RewardPanel");
        }, "cards");
        Valley.Until(() =>
        {
            Valley.Tap(pick);
            return chest.Claimed;
        }, "a claimed hoard");
        Assert.Equal(boons + 1, run.Hero!.Stats.Acquired.Count);

        // Escape would close the map of the road first.
        Valley.Until(() => Shows("RouteMap"), "the map");
        Valley.Until(() => !Shows("RouteMap"), "the end of the map");
        Valley.Tap(pause);
        var stands = run.RunSeconds;
        Valley.Pass(30);
        Assert.Equal((RunState.Paused, stands), (run.State, run.RunSeconds));
        Valley.Tap(pause);

        // The boon that the hero took may let him rise again.
        Valley.Until(() =>
        {
            Slay(run.Hero!);
            return run.IsGameOver;
        }, "the end");
        var saved = MetaSave.Current.Stones;
        Assert.Equal(stones + run.StonesKept, saved);
        // The player must see how the run ended before a press leads on.
        Valley.Pass(125);
        Valley.Tap(again);
        Valley.Pass(2);
        Assert.Equal(RunState.Title, run.State);
        Assert.Equal(saved, MetaSave.Current.Stones);
        Assert.Equal(
            [RunState.Title, RunState.Playing, RunState.Paused, RunState.Playing, RunState.GameOver, RunState.Title], states);
        // Earlier tests may have recorded texts that another language lacks.
        if (pad) Assert.DoesNotContain(UiLocalization.Untranslated, static text => UiLocalization.Text(text) == text);
    }

    /// <summary>Other messages come in the same frame, and only the latest line can be read.</summary>
    [Fact]
    public void Messages_tell_of_a_boss_waves_reward_and_that_the_way_opens_without_the_hoard()
    {
        DeveloperSettings.Wave.Set("8");
        try
        {
            Valley.Tap(Key.Return);
            Valley.Until(() =>
            {
                foreach (var foe in Find.All<Foe>()) Slay(foe);
                return Find.First<RewardChest>() is { IsUnsealed: true };
            }, "an open hoard");
            Assert.Equal("The Warlord's hoard strengthens you! (+20 max health)", Told());
            Valley.Until(static () => ExitGate.AnyOpen, "an open way");
            Assert.Equal("The hoard waits — but the way opens anyway.", Told());
        }
        finally
        {
            DeveloperSettings.Wave.Set(null);
        }

        static string Told() => Find.First<AnnouncementBanner>()!.Owner.GetInChildren<Label>()!.Text;
    }

    private static void Slay(Component who) => who.Get<DamageReceiverComponent>()!.ApplyDamage(new(1e6f));

    private static bool Shows(string panel) =>
        Find.First<RoguelikeHUD>()!.CanvasRect.Transform.Descendant(panel) is var found && found != null && found.Owner.Active;

    private void Follow(Scene scene)
    {
        run = Find.First<RoguelikeGameController>()!;
        run.OnStateChanged += states.Add;
    }
}
