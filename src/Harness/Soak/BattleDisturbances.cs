using System.Numerics;
using Application.Abilities;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Match;
using Engine.Canvas;
using Engine.Input;
using Harness.Battlefield;

namespace Harness.Soak;

/// <summary>What restless players do in a battle that they fight alone.</summary>
internal static class BattleDisturbances
{
    private const string Leave = "Leave for upgrades";

    private static readonly (int Wide, int High)[] Screens =
        [(1280, 720), (720, 1280), (1024, 768), (2400, 1080), (640, 360), (320, 200), (200, 320)];

    public static readonly Disturbance[] All =
    [
        new("presses a button", IsInBattle, PressAny),
        new("presses two buttons at once", IsInBattle, PressTwo),
        new("drums on keys", static () => IsInBattle() && !IsAsked, SoakInput.Drum),
        new("thinks of leaving", static () => IsInBattle() && !IsAsked, ThinkOfLeaving),
        new("gives the battle up", static () => IsInBattle() && !IsAsked && MayLeave, GiveUp),
        new("speaks another language", IsInBattle, Speak),
        new("gives the window another shape", IsInBattle, Reshape),
        new("goes to another window", IsInBattle, LookAway),
        new("holds the speed button", IsInBattle, HoldSpeed),
        new("moves the view", IsInBattle, MoveView),
        new("recalls people at once", IsFighting, RecallAtOnce),
        new("sends people elsewhere", IsFighting, SendElsewhere),
        new("buys all buffs", IsFighting, BuyBuffs),
        new("strikes in haste", IsFighting, Strike),
        new("opens loot", static () => IsFighting() && Find.First<LootDrop>() is not null, OpenLoot),
    ];

    private static Commander Hand => Find.First<Commander>()!;

    /// <summary>Whether players may give the battle up now: some do after five minutes, the others play it to its end.</summary>
    private static bool MayLeave => Clock.SceneNow is > 300 and < 330;

    private static bool IsAsked => Find.First<LeaveQuestion>() is not null;

    private static bool IsInBattle() =>
        Find.First<Commander>() is { OfflineMatch: not null } && Find.First<BattleInterface>() is { Hud: not null, IsActiveAndEnabled: true }
        && SoakInput.UsableButtons.Length > 0;

    private static bool IsFighting() => IsInBattle() && Clock.Scale > 0
        && Hand.BattleWaves.OrNull() is { HasEnded: false } && Hand.LocalVillage.OrNull() is { IsDefeated: false };

    /// <summary>Presses any button. The one that gives the battle up must wait for <see cref="MayLeave"/>.</summary>
    private static IEnumerator<Wait> PressAny(Dice dice)
    {
        var buttons = SoakInput.UsableButtons.Where(static button => button.Name != Leave || MayLeave).ToArray();
        if (buttons.Length > 0) yield return Wait.For(SoakInput.Press(dice.Pick<Button>(buttons), dice));
    }

    private static IEnumerator<Wait> PressTwo(Dice dice)
    {
        _ = Find.First<SoakRun>()!.Run(PressAny(dice));
        return PressAny(dice);
    }

    /// <summary>Opens the question whether to leave, in any possible way, does something else meanwhile, and stays.</summary>
    private static IEnumerator<Wait> ThinkOfLeaving(Dice dice)
    {
        yield return Wait.For(dice.Below(3) switch
        {
            0 => SoakInput.Press(Key.Escape),
            1 => SoakInput.Press(GamepadMap.B),
            _ => SoakInput.Press(Find.First<BattleInterface>()!.Hud!.Buttons.Upgrades, dice),
        });
        yield return Wait.RealSeconds(dice.Between(0, 2));
        yield return Wait.For(dice.Below(4) switch
        {
            0 => Speak(dice),
            1 => Reshape(dice),
            2 => LookAway(dice),
            _ => SoakInput.Press(Key.Tab),
        });
        if (!IsAsked) yield break;
        yield return Wait.For(
            dice.Chance(.5f) ? SoakInput.Press(dice.Chance(.5f) ? Key.Escape : GamepadMap.B)
            : SoakInput.Press("Keep playing", dice));
    }

    private static IEnumerator<Wait> GiveUp(Dice dice)
    {
        yield return Wait.For(SoakInput.Press(Key.Escape));
        yield return Wait.For(SoakInput.Press(Leave, dice));
    }

    private static IEnumerator<Wait> Speak(Dice dice)
    {
        UiLocalization.Select(dice.Pick<UiLanguage>([.. UiLanguages.All]));
        yield return Wait.RealSeconds(dice.Between(0, 1));
    }

    private static IEnumerator<Wait> Reshape(Dice dice)
    {
        var usualSize = (Screen.Width, Screen.Height);
        for (var remaining = dice.Between(1, 3); remaining > 0; remaining--)
        {
            var (width, height) = dice.Pick<(int, int)>(Screens);
            Screen.Resize(width, height);
            yield return Wait.RealSeconds(dice.Between(0, 2));
            if (dice.Chance(.5f)) yield return Wait.For(PressAny(dice));
        }
        Screen.Resize(usualSize.Width, usualSize.Height);
        yield return Wait.Frame;
    }

    private static IEnumerator<Wait> LookAway(Dice dice)
    {
        // A battle waits only for a player, so real devices must count while the window isn't in front.
        (Screen.HasFocus, Input.IgnoresDevices) = (false, false);
        Input.ReleaseAll();
        yield return Wait.RealSeconds(dice.Between(0, 3));
        Screen.HasFocus = true;
        // The click that brings the window back presses what lies there.
        if (dice.Chance(.5f)) yield return Wait.For(PressAny(dice));
        yield return Wait.Frames(2);
        Input.IgnoresDevices = true;
    }

    private static IEnumerator<Wait> HoldSpeed(Dice dice)
    {
        var button = Find.First<BattleInterface>()!.Hud!.Buttons.Speed;
        var (low, high) = button.Get<Box>()!.OnScreen();
        Input.Touch(1, (low + high) / 2, true);
        yield return Wait.RealSeconds(dice.Between(0, 3));
        if (dice.Chance(.3f)) yield return Wait.For(SoakInput.Press(Key.Escape));
        if (dice.Chance(.3f)) Input.Cancel(1);
        Input.Touch(1, (low + high) / 2, false);
        yield return Wait.Frame;
    }

    private static IEnumerator<Wait> MoveView(Dice dice)
    {
        SimulatedPointer pointer = new(hasMouse: dice.Chance(.5f));
        Vector2 start = Screen.Size * new Vector2(dice.Next(), dice.Next()), end = Screen.Size * new Vector2(dice.Next(), dice.Next());
        return dice.Below(3) switch
        {
            0 => SoakInput.Hold(10 + dice.Below(290), dice.Pick(Key.W, Key.A, Key.S, Key.D, Key.Q, Key.E)),
            1 => pointer.Drag(start, end),
            _ => pointer.Zoom(start, dice.Around(9)),
        };
    }

    /// <summary>Calls warriors back while some are about to enter a tower.</summary>
    private static IEnumerator<Wait> RecallAtOnce(Dice dice)
    {
        Send(dice);
        yield return Wait.RealSeconds(dice.Between(0, 12));
        if (!IsFighting()) yield break;
        Hand.RecallWarriors();
        if (dice.Chance(.5f)) Send(dice);
        yield return Wait.Frame;
    }

    private static IEnumerator<Wait> SendElsewhere(Dice dice)
    {
        for (var remaining = dice.Between(2, 8); remaining > 0 && IsFighting(); remaining--)
        {
            Send(dice);
            if (dice.Chance(.5f)) yield return Wait.Frames(1 + dice.Below(20));
        }
    }

    private static void Send(Dice dice)
    {
        var destinations = Find.All<WarriorDestination>().Where(static place => Hand.CanSendTo(place)).ToArray();
        if (destinations.Length == 0) return;
        Hand.SelectDestination(dice.Pick<WarriorDestination>(destinations));
        Hand.SpawnWarriors(dice.Pick(WarriorType.Builder, WarriorType.Archer, WarriorType.Swordsman), dice.Pick(1, 5));
    }

    private static IEnumerator<Wait> BuyBuffs(Dice dice)
    {
        if (dice.Chance(.3f)) Hand.LocalVillage!.Purse!.AddResources(500);
        foreach (var buff in Hand.LocalBuffSystem!.AvailableBuffs)
        {
            if (!IsFighting()) yield break;
            Hand.ActivateBuff(buff);
            if (dice.Chance(.3f)) yield return Wait.Frame;
        }
    }

    /// <summary>Uses each ability twice in a row against a stronghold or fighter, although the second time is refused.</summary>
    private static IEnumerator<Wait> Strike(Dice dice)
    {
        var targets = Find.All<CombatTargetComponent>();
        foreach (var ability in AbilityCatalog.All)
        {
            if (targets.Length == 0 || !IsFighting() || dice.Pick<CombatTargetComponent>(targets).OrNull() is not { } target) yield break;
            var targetPosition = target.Position;
            for (var repetition = 0; repetition < 2; repetition++)
                _ = Hand.DispatchMatchCommand(new ActivateAbilityCommand(ability.Id, new(targetPosition.X, targetPosition.Y, targetPosition.Z)));
            yield return Wait.Frame;
        }
    }

    private static IEnumerator<Wait> OpenLoot(Dice dice)
    {
        Find.First<LootDrop>()!.Open();
        // At first a tap on a card is ignored.
        yield return Wait.RealSeconds(dice.Between(.8f, 2));
        yield return Wait.For(SoakInput.Press("Reward", dice));
    }
}
