namespace Roguelike.Scenes;

/// <summary>Level ground with only a hero on it, where tests, measurements and exhibits begin.</summary>
public sealed class Stage
{
    private const string Name = "Stage";

    /// <param name="commands">Source of the hero's commands, or null for the player's keys and gamepad.</param>
    public Stage(IPlayerCommandSource? commands = null)
    {
        var ground = new SceneObject("Ground").Add<BoxCollider>();
        (ground.Size, ground.Centre) = (new(400, 2, 400), new(0, -1, 0));
        Hero = FighterTemplates.Hero.Spawn(default, Quaternion.Identity).Get<PlayerController>()!;
        if (commands.OrNull() is { } player) Hero.CommandSource = player;
    }

    public PlayerController Hero { get; }

    /// <summary>Opens a scene that contains only a stage.</summary>
    public static Stage Open(IPlayerCommandSource? commands = null)
    {
        Stage? opened = null;
        Game.Register(Name, _ => opened = new(commands));
        Game.Load(Name);
        Game.Step();
        return opened!;
    }

    /// <summary>Adds a thrall who only stands there and can be hit. He faces the middle unless a direction is given.</summary>
    public static ThrallWarrior AddDummy(Vector3 at, float health, Vector3? facing = null)
    {
        var thrall = Facing(FighterTemplates.NextThrall(), at, facing).Get<ThrallWarrior>()!;
        thrall.Configure(health, damage: 12, speed: 3.6f);
        thrall.Enabled = false;
        return thrall;
    }

    public static UlmarGiant Giant(Vector3 at, Template? kind = null)
    {
        var giant = Facing(kind ?? FighterTemplates.Giant, at).Get<UlmarGiant>()!;
        giant.Configure(5000, 22, 2.4f);
        return giant;
    }

    private static SceneObject Facing(Template kind, Vector3 at, Vector3? way = null) =>
        kind.Spawn(at, Rotations.Look(way ?? -Ground.Flat(at)));
}
