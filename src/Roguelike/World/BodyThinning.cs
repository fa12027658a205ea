namespace Roguelike.World;

/// <summary>Thins a big body out while it hides the hero, evenly and as a whole, so that he can be seen through it.</summary>
[Order(10000)]
public sealed class BodyThinning : Component
{
    /// <summary>Share of the body that disappears at most.</summary>
    private const float MaxThinning = .8f;

    /// <summary>Most by which that share changes in a second.</summary>
    private const float ThinningPerSecond = 4;

    /// <summary>Metres from the line of sight within which a joint hides the hero fully: at the camera, and at the hero.</summary>
    private const float CameraRadius = .45f, HeroRadius = .8f;

    /// <summary>Metres outside of these over which a joint hides him less and less.</summary>
    private const float Rim = .3f;

    /// <summary>Share of the way from the camera to the hero beyond which a body is too close to him to hide him.</summary>
    private const float MaxDistanceShare = .92f;

    private static readonly PropertyId Thinned = "_Thinned", ViewTarget = "_RLViewTarget";

    private readonly List<Renderer> parts = [];
    private SkinnedMeshRenderer? body;
    private float thinning;

    /// <summary>Whether the body stays as it is even while it hides the hero.</summary>
    public bool IsOff { get; set; }

    protected override void OnStart() => body = Owner.GetInChildren<SkinnedMeshRenderer>();

    protected override void OnLateUpdate()
    {
        var wanted = IsOff ? 0 : MaxThinning * CoverShare();
        if (thinning == 0 && wanted == 0) return;
        thinning += Math.Clamp(wanted - thinning, -ThinningPerSecond * Clock.Delta, ThinningPerSecond * Clock.Delta);
        parts.Clear();
        Owner.GetAllInChildren(parts);
        foreach (var part in parts)
            if (part.Material is { } material && material.Has(Thinned)) part.Write(Thinned, thinning > 0 ? new(thinning) : null);
    }

    /// <summary>Returns how much the joint that is most in the way hides the hero, from 0 to 1.</summary>
    private float CoverShare()
    {
        var (camera, target) = (Camera.Main, ShaderGlobals.Vector(ViewTarget));
        if (camera == null || target.W == 0 || body == null) return 0;
        var eye = camera.Transform.Position;
        var toHero = new Vector3(target.X, target.Y, target.Z) - eye;
        var lengthSquared = toHero.LengthSquared();
        var cover = 0f;
        foreach (var joint in body.Bones)
        {
            var toJoint = joint!.Position - eye;
            var viewShare = Vector3.Dot(toJoint, toHero) / lengthSquared;
            if (viewShare is < 0 or > MaxDistanceShare) continue;
            // The shortest way from the line of sight to the joint. Its height counts less, since the hero is taller than he is wide.
            toJoint = (toJoint - viewShare * toHero) * new Vector3(1, .73f, 1);
            cover = MathF.Max(cover, 1 - (toJoint.Length() - float.Lerp(CameraRadius, HeroRadius, viewShare)) / Rim);
        }
        return MathF.Min(cover, 1);
    }
}
