using Battlefield.Campaign;
using Battlefield.Casting;
using Battlefield.Match.Shell;
using Engine.Canvas;
using Engine.Input;

namespace Harness.Soak;

/// <summary>How restless players find their way from one battle to the next.</summary>
internal static class CampaignDisturbances
{
    public static readonly Disturbance[] All =
    [
        new("walks on through the campaign", IsOnTheWay, WalkOn),
    ];

    private static bool IsOnTheWay() => Game.Scene.First<CampaignScreen>() is not null;

    private static IEnumerator<Wait> WalkOn(Dice dice)
    {
        // All villages are open to whoever has won the last one.
        if (MapProgressionStore.FinishedVillage.Length == 0) MapProgressionStore.RecordCompleted(BattleScenes.Campaign[^1]);
        if (dice.Chance(.1f)) yield return Wait.For(SoakInput.Press(dice.Pick(Key.Escape, GamepadMap.B)));
        if (SoakInput.UsableButtons is { Length: > 0 } ways) yield return Wait.For(SoakInput.Press(dice.Pick<Button>(ways), dice));
        yield return Wait.RealSeconds(.5f);
    }
}
