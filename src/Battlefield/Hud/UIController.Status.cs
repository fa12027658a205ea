using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match;
using Domain.Match.DayNight;

namespace Battlefield.Hud;

// How the village fares, what it owns, and how fast time runs.
public sealed partial class UIController
{
    /// <summary>For how long a wound of the village is seen, in real seconds.</summary>
    private const float DamageDuration = 1.4f;

    /// <summary>Real seconds until it is said again why nobody moves.</summary>
    private const float Reminder = 6;

    private WoundWatch wounds;
    private float nextReminder;
    private float damagedAt = float.NegativeInfinity;

    private void BindStatus()
    {
        wounds = new(Village!.Get<HealthComponent>()!);
        hud.Status.Home.Clicked += Controller.FocusOnLocalVillage;
    }

    /// <summary>Alone one knows why a battle stands still.</summary>
    private void ExplainRest()
    {
        if (ownsTime || hasEnded || !SceneSimulation.IsPaused(Controller) || Clock.RealNow < nextReminder) return;
        nextReminder = Clock.RealNow + Reminder;
        hud.Tell("The match waits for another player");
    }

    private void ShowStatus(Village own)
    {
        ExplainRest();
        var (health, spawns) = (own.Get<HealthComponent>()!, Controller.SpawnController!);
        if (wounds.Look(health) > 0) damagedAt = Clock.RealNow;
        var flash = Math.Clamp(1 - (Clock.RealNow - damagedAt) / DamageDuration, 0, 1);
        var night = Controller.Get<MatchDayNightRuntime>().OrNull()?.Hours.Read().Stage is DayNightStage.Night or DayNightStage.Dusk;
        hud.Status.Present(health.CurrentHealth, health.MaxHealth, flash, spawns.CurrentWave, spawns.TotalWaves - spawns.WavesCalledOff, night);
        hud.Status.Home.Interactable = !hasEnded && health.CurrentHealth > 0;
        hud.Buttons.Present(speed.ShownSpeed, Hearing.SoundManager.Instance.OrNull() is { FxEnabled: false });
        var purse = own.ResourceManager!;
        purse.TryGetProductionPerSecond(out var rate);
        hud.Recruits.Chest.Present(purse.CurrentResources, rate);
    }
}
