using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Match.Tables;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using Content.Armies;
using Content.Strongholds.Siege;
using Domain.Combat.Projectiles;
using SharedKernel.Identifiers;

namespace Battlefield.Scenes;

/// <summary>Templates of all people, missiles and loot of a battle.</summary>
internal static class BattleTemplates
{
    /// <summary>Metres from a person's feet to the point that shooters aim at.</summary>
    private const float AimHeight = 1.1f;

    private static readonly Template Arrow = Missile("Arrow", MissileKind.Arrow, new(
        CatalogId.Parse("projectile.arrow"), speed: 26, arcRatio: .12, lifetime: 5, areaRadius: 0, hitTolerance: .6, effectDuration: 1));

    private static readonly Template Stone = Missile("Sling stone", MissileKind.Stone, new(
        CatalogId.Parse("projectile.stone"), speed: 20, arcRatio: .16, lifetime: 5, areaRadius: 0, hitTolerance: .6, effectDuration: 1));

    private static readonly ProjectileFlightProfile BoltFlight = Shelling("bolt", speed: 42, arcRatio: .08),
        BoulderFlight = Shelling("boulder", speed: 22, arcRatio: .45);

    private static readonly Template Bolt = Missile("Bolt", MissileKind.Bolt, BoltFlight),
        Boulder = Missile("Boulder", MissileKind.Boulder, BoulderFlight);

    private static readonly Template Ball = new("Cannonball", static made =>
    {
        var shot = made.Add<Projectile>();
        shot.Flight = Shelling("cannonball", speed: 30, arcRatio: .2);
        // Houses burn when a foe gets in, not when he shoots at a warrior in front of them.
        shot.SparesWalls = true;
        made.Wear<MissileFigure>(static ball => ball.Kind = MissileKind.Ball);
        made.Wear<ShellFigure>();
    });

    public static readonly Template Loot = new("Loot", static made =>
    {
        made.Add<LootDrop>();
        made.Wear<LootFigure>();
    });

    /// <summary>The warriors that a village can recruit, with their prices.</summary>
    public static IReadOnlyList<WarriorData> Warriors { get; } =
    [
        .. WarriorRow.All.Select(static row => row.ToWarriorData(new($"{row.Type}", made =>
        {
            var warrior = made.Add<Warrior>();
            (warrior.BaseStats, warrior.WarriorType, warrior.ProjectileTemplate) = (row.Stats, row.Type, row.Shoots ? Arrow : null);
            AddBody(made, row.Body);
        }))),
    ];

    /// <summary>The foes that camps send.</summary>
    public static IReadOnlyDictionary<RaiderKind, Template> Foes { get; } = FoeRow.All.ToDictionary(
        static row => row.Foe,
        static row => new Template($"{row.Foe}", made =>
        {
            var enemy = made.Add<Enemy>();
            (enemy.Style, enemy.ProjectileTemplate) = (row.Style, row.Foe == RaiderKind.Cannon ? Ball : row.Shoots ? Stone : null);
            if (row.Foe == RaiderKind.Boss)
            {
                made.Add<Boss>().Add<BossLootDelivery>().LootTemplate = Loot;
                made.Add<BossTitle>();
            }
            if (row.Body is { } body) AddBody(made, body);
            else
            {
                made.Wear<CannonFigure>();
                AddAimPoint(made);
            }
        }));

    /// <summary>All missiles, by the id of their flight profile.</summary>
    public static IReadOnlyDictionary<string, Template> Missiles { get; } = new Dictionary<string, Template>
    {
        ["projectile.arrow"] = Arrow, ["projectile.stone"] = Stone, ["projectile.bolt"] = Bolt, ["projectile.boulder"] = Boulder,
        ["projectile.cannonball"] = Ball, ["projectile.shell"] = AbilityTemplates.Shell,
    };

    /// <summary>The missile of the archers in towers and camps.</summary>
    public static Template Arrows => Arrow;

    /// <summary>Returns the missile of a tower's engine.</summary>
    public static Template Shell(ArtilleryMechanism weapon) => weapon == ArtilleryMechanism.Ballista ? Bolt : Boulder;

    public static ProjectileFlightProfile Flight(ArtilleryMechanism weapon) =>
        weapon == ArtilleryMechanism.Ballista ? BoltFlight : BoulderFlight;

    private static void AddBody(SceneObject made, FighterKind kind)
    {
        made.Wear<FighterFigure>(figure => figure.Kind = kind);
        AddAimPoint(made);
    }

    private static void AddAimPoint(SceneObject made)
    {
        var heart = new SceneObject("Aim point", made.Transform);
        heart.Transform.LocalPosition = new(0, AimHeight, 0);
        made.Add<CombatTargetComponent>().SetAimPoint(heart.Transform);
    }

    private static ProjectileFlightProfile Shelling(string name, double speed, double arcRatio) => new(
        CatalogId.Parse($"projectile.{name}"), speed, arcRatio, lifetime: 30, TowerRow.ShellRadius, hitTolerance: 1, effectDuration: 2);

    private static Template Missile(string name, MissileKind kind, ProjectileFlightProfile flight) => new(name, made =>
    {
        made.Add<Projectile>().Flight = flight;
        made.Wear<MissileFigure>(figure => figure.Kind = kind);
    });
}
