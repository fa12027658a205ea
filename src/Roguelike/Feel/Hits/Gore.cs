using Content.Bodies;
using Content.Shaders;

namespace Roguelike.Feel;

/// <summary>Injuries from heavy blows: severed limbs that fly, fall and sink, stumps that bleed, and the last gush of a giant's blood.</summary>
[Order(9000)]
public sealed partial class Gore : Component
{
    /// <summary>Most severed limbs at a time. A further one takes the place of the oldest.</summary>
    private const int Slots = 16;

    /// <summary>Factor by which severed limbs are larger than on the body.</summary>
    private const float PartScale = 1.25f;

    private static readonly string[] PartBones = ["Head", "LeftArm", "RightArm"];
    private static readonly Dictionary<Mesh, Mesh?[]> Parts = [];
    private static readonly Dice Rng = new(9241);

    /// <summary>Times of the latest severed limbs, in a ring for <see cref="GoreOdds.TryTake"/>.</summary>
    private static readonly double[] Recent = [.. Enumerable.Repeat(-10d, GoreOdds.PerSecond)];

    private static Gore? instance;
    private static Material? flesh;
    private static bool? off;
    private static int recentHead;

    private readonly Piece[] pieces = new Piece[Slots];
    private int next;

    /// <summary>Whether bodies stay whole and lose little blood.</summary>
    public static bool Off
    {
        get => off ??= DeveloperSettings.Gore.Is("off");
        set => off = value;
    }

    /// <summary>Index of the limb that every death severs, or -1 to leave it to chance.</summary>
    public static int ForcePart { get; set; } = -1;

    public static Transform? LastPiece { get; private set; }

    public static void ThrallKilled(SceneObject body)
    {
        var at = body.Transform.Position + Vector3.UnitY * body.Transform.Scale.Y;
        if (Off)
        {
            JuiceKit.Blood(at);
            return;
        }
        var blow = MeleeStrike.ResolvingBlow;
        var melee = blow.LengthSquared() > .001f;
        var heavy = melee && MeleeStrike.ResolvingHeavy;
        if (!melee) blow = -body.Transform.Forward;
        ImpactFx.BloodBurst(at, blow, heavy ? 1.25f : 1);
        var severs = ForcePart >= 0
            || Rng.Chance(GoreOdds.SeverChance(melee, heavy)) && GoreOdds.TryTake(Recent, ref recentHead, Clock.Now);
        if (!severs) return;
        GetOrCreate().Sever(body, blow);
    }

    /// <param name="size">Size of the giant, from 1 to 4.</param>
    public static void GiantKilled(Vector3 feet, Vector3 blow, float size)
    {
        var at = feet + Vector3.UnitY * (1.1f * size);
        ImpactFx.BloodBurst(at, blow, 2.5f);
        ImpactFx.Fountain(at, size);
        JuiceKit.PlayFountain(at);
        BloodSplats.Kill(feet, blow, 1.5f * size);
        BloodSplats.Kill(feet, -blow, size);
        var host = GetOrCreate();
        host.Run(Gush(feet + Vector3.UnitY * (.4f * size), size));
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(instance, this)) (instance, LastPiece) = (null, null);
    }

    protected override void OnLateUpdate()
    {
        foreach (var piece in pieces) piece.Update();
    }

    private static Gore GetOrCreate()
    {
        if (instance != null) return instance;
        instance = new SceneObject("Gore").Add<Gore>();
        flesh ??= new(ContentShaders.Find("Roguelike/Character"), "GoreCap") { Colour = new(.36f, .05f, .05f) };
        for (var i = 0; i < Slots; i++) instance.pieces[i] = new(instance.Transform, flesh);
        return instance;
    }

    private static IEnumerator<Wait> Gush(Vector3 at, float size)
    {
        const float Seconds = 3;
        for (var age = 0f; age < Seconds; age += Clock.Delta)
        {
            if (Rng.Next() < Clock.Delta * 30)
                ImpactFx.Spurt(
                    at, Vector3.UnitY + new Vector3(Rng.Around(.35f), 0, Rng.Around(.35f)),
                    (1 - age / Seconds) * (.6f + .4f * MathF.Sin(14 * age)), size);
            yield return Wait.Frame;
        }
    }

    /// <summary>Returns the mesh of a severed limb, or null if the body can't lose it. It is cut once for each kind of body and kept.</summary>
    private static Mesh? LimbMesh(SkinnedMeshRenderer skin, int part, Transform bone)
    {
        if (skin.Mesh is not { } mesh) return null;
        if (!Parts.TryGetValue(mesh, out var limbs)) Parts[mesh] = limbs = new Mesh?[PartBones.Length];
        return limbs[part] ??= Limbs.Cut(skin, bone);
    }

    private void Sever(SceneObject body, Vector3 blow)
    {
        var skin = body.GetInChildren<SkinnedMeshRenderer>();
        if (skin == null) return;
        var roll = Rng.Next();
        // An index of PartBones: the head falls most often.
        var part = ForcePart >= 0 ? ForcePart : roll < .55f ? 0 : roll < .78f ? 1 : 2;
        var bone = Find(skin, PartBones[part]);
        // An arm that holds something stays on, and the head is severed instead.
        if (part > 0 && (bone == null || bone.Owner.GetInChildren<MeshRenderer>() != null))
        {
            part = 0;
            bone = Find(skin, PartBones[part]);
        }
        if (bone == null || LimbMesh(skin, part, bone) is not { } mesh) return;
        var piece = pieces[next];
        next = (next + 1) % Slots;
        var direction = Ground.Heading(blow, Vector3.UnitZ);
        piece.Launch(bone, mesh, skin.Material, direction, (part == 0 ? .17f : .11f) * body.Transform.Scale.Y, body.Transform.Position.Y);
        LastPiece = piece.Root;
        ImpactFx.BloodBurst(bone.Position, direction, .7f);
        JuiceKit.PlaySever(bone.Position);
        if (RoguelikeHarness.Active) Log.Info($"[Gore] severed {PartBones[part]}");

        static Transform? Find(SkinnedMeshRenderer skin, string name) =>
            Array.Find(skin.Bones, bone => bone != null && bone.Name == name);
    }
}
