using Battlefield.Campaign;
using Battlefield.Match.Shell;
using Battlefield.Scenes;
using Engine.Canvas;
using Engine.Input;

namespace Harness.Soak;

/// <summary>How restless players get from one battle to another.</summary>
internal static class CampaignDisturbances
{
    public static readonly Disturbance[] All =
    [
        new("walks on through the campaign", IsBetweenBattles, GoOn),
    ];

    private static bool IsBetweenBattles() => Game.Scene.First<CampaignScreen>() is not null;

    private static IEnumerator<Wait> GoOn(Dice dice)
    {
        // Counts the last village as won, so that all of them can be entered.
        if (MapProgressionStore.FinishedVillage.Length == 0) MapProgressionStore.RecordCompleted(BattleScenes.Campaign[^1]);
        if (dice.Chance(.1f)) yield return Wait.For(SoakInput.Press(dice.Pick(Key.Escape, GamepadMap.B)));
        if (SoakInput.UsableButtons is { Length: > 0 } buttons) yield return Wait.For(SoakInput.Press(dice.Pick<Button>(buttons), dice));
        yield return Wait.RealSeconds(.5f);
    }
}
