using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Shell;
using Domain.Match.DayNight;

namespace Battlefield.Hud;

/// <summary>
/// Shows a battle to its commander and turns what he presses into orders. Nothing in the battle knows it; without it everything
/// goes on just the same.
/// </summary>
[OnlyOne]
[Order(100)]
public sealed partial class UIController : Component
{
    /// <summary>A battle begins at double speed.</summary>
    private const float FirstSpeed = 2;

    private BattleHud hud = null!;
    private GameSpeedButton speed = null!;
    private MatchDayNightRuntime? hours;
    private LocalGameRuntime? game;
    private (int Width, int Height) laidFor;

    /// <summary>The player's hand; scenes set it.</summary>
    public TowerDefenseController Controller { get; set; } = null!;

    /// <summary>How many can be recruited at once; scenes set it.</summary>
    public IReadOnlyList<int> RecruitmentBatches { get; set; } = [1, 5];

    private Village? Village => Controller.LocalVillage;

    private LocalGameRuntime Shell => game ??= LocalGameComposition.Create("MainMenu", Owner.Scene.Name, "VarrowUpgrades");

    protected override void OnStart()
    {
        hud = new();
        hours = Controller.Get<MatchDayNightRuntime>();
        speed = hud.Buttons.Speed.Add<GameSpeedButton>();
        speed.Initialize(FirstSpeed);
        hud.Status.Home.Clicked += () => Controller.View.FocusOn(Village!.Transform.Position);
        hud.Buttons.Sound.Clicked += ToggleMute;
        Add<GarrisonQuantityView>().Controller = Controller;
        UiFactory.Tapped += Tick;
        BindRecruits();
        BindShop();
        BindEnd();
        BindStory();
    }

    protected override void OnLateUpdate()
    {
        if (laidFor != (Screen.Width, Screen.Height))
        {
            laidFor = (Screen.Width, Screen.Height);
            hud.Lay(Screen.Width, Screen.Height);
        }
        if (Village.OrNull() is not { } own) return;
        ShowStatus(own);
        ShowRecruits(own);
        ShowShop(own);
    }

    protected override void OnDestroy()
    {
        UiFactory.Tapped -= Tick;
        Clock.Scale = 1;
        game?.Dispose();
        UnbindEnd();
    }

    private static void Tick() => Hearing.SoundManager.Instance.OrNull()?.Play("hudTicks");

    private void ShowStatus(Village own)
    {
        var (health, spawns) = (own.Get<HealthComponent>()!, Controller.SpawnController!);
        Flash(health);
        var night = hours.OrNull()?.Cycle.Read().Stage is DayNightStage.Night or DayNightStage.Dusk;
        hud.Status.Present(health.CurrentHealth, health.MaxHealth, flash, spawns.CurrentWave, spawns.TotalWaves, night);
        hud.Buttons.Present(speed.ShownSpeed, Hearing.SoundManager.Instance.OrNull() is { FxEnabled: false });
        var purse = own.ResourceManager!;
        purse.TryGetProductionPerSecond(out var rate);
        hud.Recruits.Chest.Present(purse.CurrentResources, rate);
    }
}
