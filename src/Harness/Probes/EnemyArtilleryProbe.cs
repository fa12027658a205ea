using System.Globalization;
using System.Numerics;
using Battlefield.Forces;
using Battlefield.Match.Waves;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Content.InterfaceArt.Pieces;
using Content.Strongholds.Siege;
using Domain.Forces;
using Engine.Canvas;
using Engine.Text;

namespace Harness.Probes;

/// <summary>
/// Shows a single cannon that rolls towards a village and bombards a tower, with buttons that control it. All that it does is
/// photographed and logged in the folder that <c>--cart-evidence=FOLDER</c> names.
/// </summary>
internal sealed partial class EnemyArtilleryProbe : Component
{
    private const string Chosen = "--cart-evidence=";
    private const float TowerHealth = 550, NoticeDistance = 12, DeadlyBlow = 10000;

    private static readonly string[] Commands =
        ["March", "Pause", "Reset", "Kill gunner", "Remove tower", "Rear", "Side", "Battle", "Detail", "Flight", "Target"];

    private static readonly Vector3 Start = new(-48, 0, 0);
    private static readonly ForceStats Strength = new(
        maximumHealth: 3000, attackDamage: 10, unitDamage: 200, structureDamage: 10, villageDamage: 2.5f, movementSpeed: 3, attackPeriod: 2,
        armor: 0, evasion: 0);

    private readonly string directory = ProbeOutput.Folder(Chosen, Path.Combine("Logs", "EnemyArtillery", "runtime"));
    private readonly List<SceneObject> missiles = [];
    private Enemy? enemy;
    private CannonCart? cart;
    private SceneSimulation clock = null!;
    private Label? status;
    private string viewName = "Detail";
    private bool started, paused;

    public Tower Tower { get; set; } = null!;

    public Village Village { get; set; } = null!;

    /// <summary>Whether the camera turns to where a shot strikes, for runs without a user who could choose the view.</summary>
    public bool ShowsImpacts { get; set; }

    public int Shots { get; private set; }

    public float TowerLeft => Tower.Get<HealthComponent>()!.CurrentHealth;

    public bool HasHurt => TowerLeft < TowerHealth;

    private CombatObjectiveComponent Objective => Tower.Get<CombatObjectiveComponent>()!;

    private string State => paused ? "PAUSED" : enemy == null || enemy.IsDead ? "DEFEATED" : enemy.IsAttacking ? "BOMBARDING"
        : started ? "MARCHING" : "READY";

    public void Command(string command)
    {
        ProbeOutput.AddLine(
            Path.Combine(directory, "input.log"), string.Create(CultureInfo.InvariantCulture, $"{Clock.RealNow:F3} {command}"));
        switch (command)
        {
            case "March":
                if (enemy != null) enemy.SetTargetVillage(Village);
                started = true;
                break;
            case "Pause":
                paused = !paused;
                clock.SetScale(paused ? 0 : 1);
                break;
            case "Reset":
                ResetCart();
                break;
            case "Kill gunner":
                if (enemy != null) enemy.TakeDamage(DeadlyBlow);
                break;
            case "Remove tower":
                Objective.SetAttackable(false);
                Tower.Owner.SetActive(false);
                break;
            case "Rear" or "Side" or "Battle" or "Detail" or "Flight" or "Target":
                viewName = command;
                break;
        }
    }

    protected override void OnStart()
    {
        clock = Add<SceneSimulation>();
        clock.Initialize(Owner.Scene);
        Objective.Configure(Tower.Transform, initiallyAttackable: true, NoticeDistance);
        if (Platform.Current.HasGraphics) AddControls();
        ResetCart();
        Run(Film());
    }

    private void AddControls()
    {
        var page = UiFactory.Page("Cannon cart", MathF.Min(Screen.Width, Screen.Height) / 1080f, 1);
        status = page.Label("Status", "", TextRole.Heading, 34, StoneBronzeUiTheme.Chalk, TextAlignment.Left);
        status.Box.At(36, 20, 1400, 60);
        for (var i = 0; i < Commands.Length; i++)
        {
            var command = Commands[i];
            page.Button(command, command, PlateKind.Card, 28, () => Command(command)).Get<Box>()!.At(36, 96 + i * 82, 260, 74);
        }
    }

    private void ResetCart()
    {
        clock.SetScale(1);
        (started, paused, Shots) = (false, false, 0);
        foreach (var missile in missiles)
            if (missile != null) missile.Destroy();
        missiles.Clear();
        if (enemy != null) enemy.Owner.Destroy();
        Tower.Owner.SetActive(true);
        Objective.SetAttackable(true);
        Tower.Get<HealthComponent>()!.SetCurrentAndMaxHealth(TowerHealth, TowerHealth);
        enemy = BattleTemplates.Foes[RaiderKind.Cannon].Spawn(Start, Rotations.Look(Vector3.UnitX)).Get<Enemy>()!;
        enemy.SetAttributes(Strength);
        cart = enemy.Owner.GetInChildren<CannonCart>();
        SimulationSpawnComponent.Ensure(enemy.Owner).Spawned += (_, made) => Follow(made);
    }
}
