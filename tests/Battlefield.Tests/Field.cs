using System.Numerics;
using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Shell;
using Battlefield.Network;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Navigation;
using Engine.Numerics;
using Varrow.EngineRuntime;

namespace Battlefield.Tests;

/// <summary>Gives each test a flat battlefield of its own, on which time passes in even frames.</summary>
internal sealed class Field
{
    public const float Frame = .02f;

    /// <summary>A missile that flies and hurts as usual, but isn't drawn.</summary>
    public static readonly Template Arrow = new("Arrow", static made => made.Add<Projectile>());

    private static readonly string Store = Path.Combine(Directory.CreateTempSubdirectory("orvane-field").FullName, "preferences.json");

    public Field()
    {
        (Clock.FixedFrameSeconds, Clock.Scale, Preferences.File) = (Frame, 1, Store);
        Screen.Resize(1920, 1080);
        Chance.Seed(7);
        // A game or another test that runs on this machine meanwhile may use the usual ports.
        (ChallengeDiscovery.UsualPort, MatchLobby.HostPort) = (FreePort.Next(), FreePort.Next());
        Game.Register("Field", _ => Arena = new SceneObject("Arena").Add<BattleArena>());
        Game.Load("Field");
        Game.Step();
        // An earlier test may have opened a page in its last frame.
        while (NewPage.IsUnseen) Game.Step();
        Arena.Crowd.Settle(new(new(-50, -50), new(100, 100), static (_, _) => 0));
        PlayerRecord.Instance.ResetProgress();
        MapProgressionStore.Replace(null);
        ReconnectInfo.Forget();
    }

    public BattleArena Arena { get; private set; } = null!;

    /// <summary>Opens a whole battle instead of the flat field. Returns its match, which exists only where villages fight each other.</summary>
    public static ArenaMatch Open(string battle)
    {
        _ = new Field();
        BattleScenes.Register();
        Game.Load(battle);
        Game.Step();
        Game.Step();
        return Game.Scene.First<ArenaMatch>()!;
    }

    /// <summary>Raises the ruin nearest to a village, with the people inside who are needed to build it.</summary>
    public static Tower RaiseTower(Village village)
    {
        var tower = Tower.FindNearestRuin(village)!;
        var garrison = tower.Get<Garrison>()!;
        var builders = garrison.Room;
        tower.Level.Upgrade();
        tower.Level.ApplyCurrentLevel();
        garrison.Restore(builders);
        return tower;
    }

    public static Template Recruit(WarriorStats? stats = null, Template? projectile = null) => new("Recruit", made =>
    {
        var warrior = made.Add<Warrior>();
        (warrior.BaseStats, warrior.ProjectileTemplate) = (stats ?? new(), projectile);
    });

    public static Village Village(Vector3 at, CombatTeam team = CombatTeam.Team1, double gold = 100000)
    {
        var home = SceneObject.CreateInactive("Village");
        home.Transform.Position = at;
        home.Add<VillagePurse>().StartingResources = gold;
        home.Add<VillageBuffs>();
        home.Add<Earnings>();
        var village = home.Add<Village>();
        village.InitialTeam = team;
        village.WarriorTypes = [.. Enum.GetValues<WarriorType>().Select(static type => new WarriorData(type, Recruit(), 100))];
        home.SetActive(true);
        return village;
    }

    public static WarriorDestination Destination(Vector3 at)
    {
        var place = new SceneObject("Destination").Add<WarriorDestination>();
        place.Transform.Position = at;
        return place;
    }

    public static Warrior Warrior(
        Vector3 at, WarriorType type, WarriorStats? stats = null, float radius = .45f, Template? projectile = null)
    {
        var made = SceneObject.CreateInactive("Warrior");
        made.Transform.Position = at;
        made.Add<Walker>().Radius = radius;
        var warrior = made.Add<Warrior>();
        (warrior.WarriorType, warrior.BaseStats, warrior.ProjectileTemplate) = (type, stats ?? new(), projectile);
        made.SetActive(true);
        return warrior;
    }

    public static Enemy Foe(Vector3 at, EnemyStyle? style = null, Template? projectile = null)
    {
        var made = SceneObject.CreateInactive("Foe");
        made.Transform.Position = at;
        var foe = made.Add<Enemy>();
        (foe.Style, foe.ProjectileTemplate) = (style ?? new(), projectile);
        made.SetActive(true);
        return foe;
    }

    public static CombatObjectiveComponent Building(
        Vector3 at, float radius, float health = 100, CombatTeam team = CombatTeam.Team1)
    {
        var made = SceneObject.CreateInactive("Building");
        made.Transform.Position = at;
        made.Add<HealthComponent>().StartingHealth = health;
        made.Add<TeamMembership>().InitialTeam = team;
        made.Add<CombatTargetComponent>().Radius = radius;
        var objective = made.Add<CombatObjectiveComponent>();
        made.SetActive(true);
        return objective;
    }

    /// <summary>Adds a shooter to the middle of the field, whose arrows fly 15 m and who sees 25 m far.</summary>
    public static void Shooter(int projectiles = 1)
    {
        var made = SceneObject.CreateInactive("Shooter");
        var profile = made.Add<ShotStats>();
        profile.ProjectileCount = projectiles;
        profile.ProjectileTemplate = Arrow;
        made.Add<RangedCombatBehaviour>();
        made.SetActive(true);
    }

    /// <summary>Adds a fighter who stands still and takes blows.</summary>
    public static Fighter Dummy(Vector3 at, float health = 100, CombatTeam team = CombatTeam.Enemy, float radius = .45f)
    {
        var made = SceneObject.CreateInactive("Dummy");
        made.Transform.Position = at;
        made.Add<HealthComponent>().StartingHealth = health;
        made.Add<TeamMembership>().InitialTeam = team;
        made.Add<Walker>().Radius = radius;
        var fighter = made.Add<Fighter>();
        made.SetActive(true);
        fighter.EnterArena();
        return fighter;
    }

    public static void Run(float seconds)
    {
        for (var frame = 0; frame < seconds / Frame; frame++) Game.Step();
    }
}
