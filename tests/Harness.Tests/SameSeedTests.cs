using Battlefield.Forces;
using Battlefield.Scenes;
using Battlefield.Tests;
using Engine;
using Engine.Audio;
using Engine.Graphics;
using Engine.Numerics;
using Harness.Battlefield;
using Harness.Roguelike;
using Roguelike.Developer;
using Roguelike.Feel;
using Roguelike.Maps;
using Roguelike.Run;
using Roguelike.Scenes;
using Varrow.EngineRuntime;
using Varrow.Interface;

namespace Harness.Tests;

/// <summary>
/// Plays the same seed without a picture and a sound, and then with both, in another language, in a window of another shape and with
/// everything that the first game has left behind. All fighters must do the same in each frame.
/// </summary>
public sealed class SameSeedTests : IDisposable
{
    private const int Seed = 7;

    private readonly string playersFile = Preferences.File, folder = Directory.CreateTempSubdirectory("orvane").FullName;
    private readonly bool isMixerPaused = AudioListener.Mixer.Paused;

    public SameSeedTests() => Preferences.File = Path.Combine(folder, "preferences.json");

    public void Dispose()
    {
        Game.Register("Nothing", static _ => { });
        Game.Load("Nothing");
        Game.Step();
        (Clock.FixedFrameSeconds, Clock.Scale, ArenaMapDirector.ForcedRunSeed) = (0, 1, int.MinValue);
        GameTime.Reset();
        DeveloperSettings.Wave.Set(null);
        UiLocalization.Select(UiLanguage.English);
        Screen.Resize(1920, 1080);
        (AudioListener.Mixer.Paused, Preferences.File) = (isMixerPaused, playersFile);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_seed_plays_the_same_run_whoever_watches_and_whatever_was_played_before() => Compare(PlayRun);

    [Fact]
    public void A_seed_plays_the_same_battle_whoever_watches_and_whatever_was_played_before() => Compare(PlayBattle);

    private static void Compare(Func<List<string[]>> play)
    {
        List<string[]> unseen;
        AudioListener.Mixer.Paused = true;
        using (new Undrawn()) unseen = play();
        AudioListener.Mixer.Paused = false;
        UiLocalization.Select(UiLanguage.Russian);
        Screen.Resize(2560, 1080);
        var seen = play();
        Assert.NotEqual(unseen[0], unseen[^1]);
        for (var frame = 0; frame < unseen.Count; frame++)
        {
            var (before, after) = (unseen[frame], seen[frame]);
            if (before.SequenceEqual(after)) continue;
            Assert.Fail($"Frame {frame}: {string.Join("; ", before.Except(after))} became {string.Join("; ", after.Except(before))}.");
        }
    }

    /// <summary>Lets the bot fight a wave with giants, whose steps shake the view and whose stones fly by the steps of physics.</summary>
    private static List<string[]> PlayRun()
    {
        (Clock.FixedFrameSeconds, ArenaMapDirector.ForcedRunSeed) = (1 / 60f, Seed);
        GameTime.Reset();
        DeveloperSettings.Wave.Set("8");
        Chance.Seed(Seed);
        ValleyScene.Register();
        ValleyScene.Prepare();
        Game.Load(ValleyScene.Name);
        Pass(60);
        var run = Find.First<RoguelikeGameController>()!;
        run.Hero!.CommandSource = new BotCommandSource(run.Hero, seekChests: false, BotProfile.Skilled);
        run.StartRun();
        return Watch(1200);
    }

    /// <summary>Damages the village, which shakes the view, before each of several bosses sets out to a random place beside it.</summary>
    private static List<string[]> PlayBattle()
    {
        Clock.FixedFrameSeconds = 1 / 30f;
        Chance.Seed(Seed);
        BattleScenes.Register();
        Game.Load(BattleScenes.Tutorial);
        Pass(2);
        // The interface has chosen a speed of its own.
        Clock.Scale = 1;
        Pass(30);
        List<string[]> frames = [];
        for (var boss = 0; boss < 4; boss++)
        {
            Find.First<Village>()!.Get<DamageReceiverComponent>()!.ApplyDamage(new(1));
            BattleStage.Play("foe Boss 10,9");
            frames.AddRange(Watch(60));
        }
        return frames;
    }

    private static List<string[]> Watch(int frames)
    {
        List<string[]> seen = [];
        for (var frame = 0; frame < frames; frame++)
        {
            Game.Step();
            seen.Add([.. Find.All<HealthComponent>().Select(static body => $"{body.Name} {body.Transform.Position} {body.CurrentHealth}")]);
        }
        return seen;
    }

    private static void Pass(int frames)
    {
        for (var i = 0; i < frames; i++) Game.Step();
    }
}
