using Engine.Numerics;
using Harness.Roguelike;

namespace Harness.Soak;

/// <summary>What restless players do in a shared run. A player who leaves comes back, since the bot begins or joins again.</summary>
internal static class PartyDisturbances
{
    private const float GuestStays = 25, HostStays = 60, Falls = 15;

    public static readonly Disturbance[] All =
    [
        new("pauses", static () => IsShared, Pause),
        new("changes the language", static () => IsShared, static _ => Steps.Do(MenuKeys.CycleLanguage)),
        new("machine stands still", static () => IsShared, static dice => Steps.Do(() => Thread.Sleep((int)dice.Between(200, 2500)))),
        new("looks around", static () => IsShared && RoguelikeNetworkManager.IsRemoteClient, LookAround),
        new("leaves the party", static () => RoguelikeNetworkManager.IsRemoteClient && HasRun(GuestStays), Leave),
        new("ends the party's run", static () => RoguelikeNetworkManager.Host is not null && HasRun(HostStays), Leave),
        new("hero falls", static () => RoguelikeNetworkManager.Host is not null && HasRun(Falls),
            static dice => Steps.Do(() => Fell(dice, everyone: false))),
        new("all fall", static () => RoguelikeNetworkManager.Host is not null && HasRun(HostStays),
            static dice => Steps.Do(() => Fell(dice, everyone: true))),
    ];

    private static bool IsShared =>
        RoguelikeNetworkManager.IsNetworkActive && Find.First<RoguelikeGameController>() is { State: RunState.Playing };

    /// <summary>Whether a shared run, and no match, has been played here for this many seconds.</summary>
    private static bool HasRun(float seconds) =>
        IsShared && !PvpMatch.Active && Find.First<RoguelikeGameController>()!.RunSeconds >= seconds;

    private static IEnumerator<Wait> Pause(Dice dice)
    {
        var run = Find.First<RoguelikeGameController>()!;
        run.Pause();
        yield return Wait.RealSeconds(dice.Between(.1f, 3));
        if (run != null) run.Resume();
    }

    /// <summary>Turns the view for a moment, since the bot itself never does.</summary>
    private static IEnumerator<Wait> LookAround(Dice dice)
    {
        var ownHero = PartySeat.Own;
        if (ownHero == null || ownHero.LocalSampler.OrNull() is not { } bot) yield break;
        ownHero.LocalSampler = new Turning(bot, dice.Around(400));
        yield return Wait.RealSeconds(dice.Between(.3f, 1.5f));
        if (ownHero != null) ownHero.LocalSampler = bot;
    }

    private static IEnumerator<Wait> Leave(Dice dice)
    {
        var run = Find.First<RoguelikeGameController>()!;
        if (dice.Chance(.5f)) run.Pause();
        yield return Wait.RealSeconds(dice.Between(0, 1));
        if (run == null) yield break;
        if (dice.Chance(.5f)) run.ReturnHome();
        else run.Restart();
    }

    private static void Fell(Dice dice, bool everyone)
    {
        var heroes = SceneQuery.All<PlayerController>().Where(static hero => !hero.IsDead).ToArray();
        if (heroes.Length < 2) return;
        foreach (var hero in everyone ? heroes : [dice.Pick<PlayerController>(heroes)]) hero.Health!.SetCurrentAndMaxHealth(0, hero.Health.MaxHealth);
    }

    /// <summary>Turns the view by this many degrees a second, and leaves all else to the usual player.</summary>
    private sealed class Turning(IPlayerCommandSource player, float speed) : IPlayerCommandSource
    {
        public PlayerCommands ReadCommands()
        {
            var commands = player.ReadCommands();
            commands.CameraYawDelta += speed * Clock.RealDelta;
            return commands;
        }
    }
}
