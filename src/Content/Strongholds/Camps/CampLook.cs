using System.Numerics;
using Content.Armies;
using Content.Lights;
using Content.Strongholds.Fire;
using Content.Strongholds.Walls;
using Engine;
using Engine.Graphics;

namespace Content.Strongholds.Camps;

/// <summary>
/// How a foes' camp looks while it is theirs, when somebody has taken it, and after it has burnt. It stands where its object does,
/// its mouth against the z axis.
/// </summary>
[OnlyOne]
public sealed class CampLook : Component
{
    /// <summary>Half its breadth, stakes included.</summary>
    public const float Reach = 5;

    private static readonly Lazy<Model>[] Models = [.. Enum.GetValues<CampFate>().Select(static fate =>
        new Lazy<Model>(() => new($"Camp_{fate}", CampWorks.Build(fate))))];

    private static readonly Lazy<Mesh> Bonfire = new(static () =>
        Blaze.Make(2, new Vector4(0, 0, 0, 1.4f), new(.25f, 0, .14f, 1), new(-.2f, 0, .18f, 1.1f)));

    private static readonly Lazy<Mesh> Embers = new(static () => Puffs.Column(12, 12, 2.6f, 1.1f, .9f));

    private Structure? stands;
    private Transform? entrance;

    public CampFate Fate
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (stands == null) return;
            if (value == CampFate.Destroyed) Blast.Spawn(Transform.Position, Reach, 4);
            else Dust.Puff(Transform.Position, Reach);
            Build();
        }
    }

    /// <summary>Whose colour flies over it once it is captured.</summary>
    public Banner Banner
    {
        get;
        set
        {
            field = value;
            if (stands != null) stands.Banner = value;
        }
    }

    = Banner.Foes;

    /// <summary>What stands there now. Marks over it measure themselves by it.</summary>
    public SceneObject Model
    {
        get
        {
            if (stands == null) Build();
            return stands!.Owner;
        }
    }

    /// <summary>Where its lookouts stand, seen from its own place; a burnt one has none.</summary>
    public IReadOnlyList<Vector3> Posts => Fate == CampFate.Destroyed ? [] : CampWorks.Posts;

    /// <summary>In its mouth, where people go in and out.</summary>
    public Transform Entrance
    {
        get
        {
            if (entrance != null) return entrance;
            entrance = new SceneObject("Entrance", Transform).Transform;
            entrance.LocalPosition = new(0, 0, -Reach - .6f);
            return entrance;
        }
    }

    protected override void OnCreate() => _ = Model;

    private void Build()
    {
        if (stands != null) stands.Owner.Destroy();
        stands = Models[(int)Fate].Value.Stand(Transform);
        stands.Banner = Banner;
        if (Fate == CampFate.Destroyed)
        {
            stands.Transform.ShowAir(Embers.Value, Puffs.Material(new(.3f, .29f, .29f, .7f)), new(.6f, .4f, 1));
            return;
        }
        var hearth = Fate == CampFate.Hostile ? CampWorks.Hearth : CampWorks.CapturedHearth;
        stands.Transform.ShowAir(Bonfire.Value, Blaze.Material, hearth);
        stands.Light(new(hearth, 11, 1.5f, Transform.Position.X) { Tint = new(1, .36f, .1f), IsDaily = true });
    }
}
