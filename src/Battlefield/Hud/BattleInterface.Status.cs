using Battlefield.Forces;
using Battlefield.Sky;
using Domain.Match.DayNight;

namespace Battlefield.Hud;

// The village's state, its gold, and the speed of the game.
public sealed partial class BattleInterface
{
    /// <summary>Real seconds for which damage to a village is shown.</summary>
    private const float DamageDuration = 1.4f;

    private WoundWatch wounds;
    private double damagedAt = double.NegativeInfinity;

    private void BindStatus()
    {
        wounds = new(Village!.Get<HealthComponent>()!);
        hud.Status.Home.Clicked += Commander.FocusOnLocalVillage;
    }

    private void ShowStatus(Village ownVillage)
    {
        var night = SceneTimeOfDay.Of(Commander)?.Stage is DayNightStage.Night or DayNightStage.Dusk;
        if (match != null) ShowStandings(night);
        else ShowVillage(ownVillage, night);
        hud.Buttons.Present(speed.ShownSpeed, Audio.BattleSounds.Instance.OrNull() is { FxEnabled: false });
        var purse = ownVillage.Purse!;
        purse.TryGetProductionPerSecond(out var rate);
        hud.Recruits.Chest.Present(purse.CurrentResources, rate);
    }

    private void ShowVillage(Village ownVillage, bool night)
    {
        var (health, waves) = (ownVillage.Get<HealthComponent>()!, Commander.BattleWaves!);
        if (wounds.Look(health) > 0) damagedAt = Clock.RealNow;
        hud.Status.Present(health.CurrentHealth, health.MaxHealth, Flash(damagedAt), waves.CurrentWave, waves.TotalWaves, night);
        hud.Status.Home.Interactable = !hasEnded && health.CurrentHealth > 0;
        if (!hasEnded && !IsAsking) GiveHints();
    }

    /// <summary>Returns how strongly damage is still shown: 1 at first, fading to 0.</summary>
    private static float Flash(double hurtAt) => Math.Clamp(1 - (float)(Clock.RealNow - hurtAt) / DamageDuration, 0, 1);
}
