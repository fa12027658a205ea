using System.Numerics;
using Content.Strongholds.Fire;
using Content.Strongholds.Marks;
using Content.Strongholds.Walls;
using Engine;
using Engine.Graphics;

namespace Content.Strongholds.Camps;

/// <summary>
/// Appearance of a foes' camp: in their hands, captured, or burnt down. It stands at its object's place, and its entrance faces -z.
/// </summary>
[OnlyOne]
public sealed class CampLook : StrongholdLook
{
    /// <summary>Metres from the middle to the outer side of the stakes.</summary>
    public const float Reach = 5;

    private static readonly Lazy<Model>[] Models = [.. Enum.GetValues<CampFate>().Select(static fate =>
        new Lazy<Model>(() => new($"Camp_{fate}", CampModels.Build(fate))))];

    /// <summary>Flames: the place of each in x, y and z, and its height in w.</summary>
    private static readonly Lazy<Mesh> Bonfire = new(static () =>
        Blaze.Make(seed: 2, new Vector4(0, -.1f, 0, 2.1f), new(.26f, -.1f, .1f, 1.5f), new(-.24f, -.1f, .14f, 1.7f),
            new(.12f, -.1f, -.2f, 1.2f), new(-.14f, -.1f, -.16f, 1)));

    private static readonly Lazy<Mesh> LastFlames = new(static () => Blaze.Make(seed: 9,
        new Vector4(-1.9f, .3f, 1.2f, .9f), new(1.4f, .3f, 1.6f, .7f), new(2.6f, .2f, -.9f, .6f),
        new(-.4f, .2f, -1.6f, .5f), new(.2f, .8f, 2.4f, 1)));

    private static readonly Lazy<Mesh> Smoke = new(static () =>
        Puffs.Column(seed: 12, count: 12, radius: 2.6f, riseSpeed: 1.1f, puffSize: .9f));

    /// <summary>What has become of the camp. A change raises dust, or destroys the camp with a blast.</summary>
    public CampFate Fate
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (!IsBuilt) return;
            if (value == CampFate.Destroyed) Blast.Spawn(Transform.Position, Reach, height: 4);
            else Dust.Puff(Transform.Position, Reach);
            Rebuild();
        }
    }

    /// <summary>Places of the lookouts relative to the camp. A burnt camp has none.</summary>
    public IReadOnlyList<Vector3> GuardPosts => Fate == CampFate.Destroyed ? [] : CampModels.GuardPosts;

    /// <summary>The tent in which people disappear who storm the camp.</summary>
    public Vector3 Tent => Transform.PointToWorld(CampModels.Tent);

    /// <summary>Makes the models of all fates. It takes a while, and may be called from any thread.</summary>
    public static void Prepare()
    {
        foreach (var fate in Models) _ = fate.Value;
    }

    private protected override Structure Build()
    {
        var built = Models[(int)Fate].Value.Spawn(Transform);
        if (Fate == CampFate.Destroyed)
        {
            GroundMarks.Scorch(Transform.Position, diameter: 3.2f * Reach, degrees: 40).Transform.SetParent(built.Transform);
            built.Transform.ShowUnshadowed(Smoke.Value, Puffs.Material(new(.3f, .29f, .29f, .7f)), new(.6f, .4f, 1));
            built.Transform.ShowUnshadowed(LastFlames.Value, Blaze.Material);
            built.Light(new(new(0, .5f, 0), Radius: 9, Brightness: .9f, Seed: Transform.Position.X) { Tint = new(1, .3f, .08f) });
            return built;
        }
        var hearth = Fate == CampFate.Hostile ? CampModels.Hearth : CampModels.CapturedHearth;
        built.Transform.ShowUnshadowed(Bonfire.Value, Blaze.Material, hearth);
        built.Light(new(hearth + 2 * Vector3.UnitY, Radius: 11, Brightness: 2.8f, Seed: Transform.Position.X) { BurnsByDay = true });
        return built;
    }
}
