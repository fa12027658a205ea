namespace Roguelike.Abilities;

/// <summary>Builds a low wall that foes must walk around.</summary>
public sealed class FieldStonesAbility : ActiveAbility
{
    /// <summary>Metres in front of the hero at which the wall is built.</summary>
    private const float PlaceAhead = 1.9f;

    /// <summary>Most metres from one stone of a row to the next: less than a stone's width, so that no gaps are left.</summary>
    private const float MaxStoneSpacing = .496f;

    public override string AbilityName => "Field-Stones";

    public override float Cooldown => 14;

    /// <summary>Whether the wall stands longer, and hurts the foes beside it when it collapses.</summary>
    public bool StonesComeDown { get; set; }

    private float Width => 3.6f + .5f * ExtraStacks;

    private float Lifetime => StonesComeDown ? 22 : 13 + 2 * ExtraStacks;

    /// <summary>Builds a wall. Heroes can walk through it, except for those who are hostile to its builder.</summary>
    /// <param name="collapseDamage">Damage to the foes beside the wall when it falls, or 0 for a wall that doesn't fall.</param>
    /// <param name="stacker">The builder, or null on a guest's machine, where the wall is only shown.</param>
    public static void Raise(Vector3 at, float yaw, float width, float lifetime, float collapseDamage, PlayerController? stacker)
    {
        SceneObject wall = new("FieldStones");
        wall.Transform.Place(at, Rotations.About(Vector3.UnitY, yaw));
        var wallCollider = wall.Add<BoxCollider>();
        (wallCollider.Size, wallCollider.Centre) = (new(width, 1.15f, .55f), new(0, .575f, 0));
        List<string> blocked = [];
        foreach (var hero in SceneQuery.All<PlayerController>())
        {
            if (stacker != null && hero.Targetable!.IsHostileTo(stacker.Targetable!.Team)) blocked.Add(PvpMatch.Name(hero.Owner));
            else if (hero.Get<CharacterBody>() is var body && body != null) wallCollider.Ignore(body);
        }
        if (blocked.Count > 0)
            Log.Info($"[PvP] field-stones: {PvpMatch.Name(stacker!.Owner)}'s wall stands in the way of {string.Join(',', blocked)}");
        // In a gorge kinsmen have no way around.
        foreach (var kinsman in SceneQuery.All<AllyFollower>())
            if (kinsman.Get<CharacterBody>() is var body && body != null) wallCollider.Ignore(body);
        var count = Math.Max(4, (int)MathF.Ceiling(width / MaxStoneSpacing));
        for (var row = 0; row < 2; row++)
            for (var i = 0; i < count - row; i++) AddStone(wall.Transform, row, i, width / count, width);
        wall.Add<FieldStoneWall>().Configure(lifetime, collapseDamage, width, stacker);
    }

    public override bool WantsAutoUse() =>
        Hostiles.Count(At, Body, 9) >= (PvpMatch.Active ? 1 : 2) && Hostiles.Count(At, Body, 3.2f) == 0;

    public override IEnumerator<Wait> Execute()
    {
        var direction = Ground.Heading(Hero.Transform.Forward, Vector3.UnitZ);
        var (at, yaw) = (Ground.Flat(At + direction * PlaceAhead), Angles.Positive(Ground.Yaw(direction)));
        Raise(at, yaw, Width, Lifetime, StonesComeDown ? 30 + 12 * ExtraStacks : 0, Hero);
        // Guests take the wall's width from the height of its place, which is always 0 itself.
        CoopFx.Send(CoopFx.Kind.StoneWall, at with { Y = Width }, Lifetime, CoopProps.PackYaw(yaw), reliable: true);
        Announce("STONE ON STONE", new(.78f, .76f, .7f));
        CoopFx.Show(CoopFx.Kind.SpawnDust, at, 1.1f);
        JuiceKit.PlayEverywhere(SharedSound.Slam, at);
        Log.Info($"[Roguelike] field-stones raised, {Width:0.0}m for {Lifetime:0}s");
        yield return Wait.Seconds(.26f);
    }

    private static void AddStone(Transform wall, int row, int index, float spacing, float width)
    {
        SceneObject stone = new("Stone", wall);
        // The upper row is shifted by half a stone. Each stone is turned by up to 7.5 degrees, and by the same on every machine.
        stone.Transform.PlaceLocally(
            new((row + 1) * spacing / 2 - width / 2 + spacing * index, row == 0 ? .3f : .82f, 0),
            Rotations.About(Vector3.UnitY, (17 * row + 41 * index) % 15 - 7.5f));
        var renderer = stone.Add<MeshRenderer>();
        var (mesh, material) = UlmarRock.Look();
        // The stones get the same size whatever their shape, so that they lie close together.
        stone.Transform.LocalScale = new Vector3(.62f, row == 0 ? .64f : .52f, .52f) / mesh.Bounds.Size;
        var brightness = 1 + .15f * ((row + index) % 3);
        (renderer.Mesh, renderer.Material) = (mesh, new(material!) { Colour = new(brightness, .97f * brightness, .9f * brightness) });
    }
}
