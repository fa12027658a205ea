namespace Roguelike.World;

/// <summary>
/// Thins a big body out while it hides the hero, so that he can be seen through it: as a whole, or only where it stands in the way.
/// </summary>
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

    /// <summary>Metres over which a body thins out as the camera comes near, and over which the rest of it then disappears.</summary>
    private const float NearRim = .5f, LastRim = .8f;

    /// <summary>Metres from a fighter's feet to the top of his head.</summary>
    private const float BodyHeight = 1.8f;

    /// <summary>Number of places along a thick weapon that can hide the hero like a joint.</summary>
    private const int WeaponPlaces = 3;

    private static readonly PropertyId Thinned = "_Thinned", ThinnedWithin = "_ThinnedWithin", ViewTarget = "_RLViewTarget";

    private readonly List<Renderer> parts = [];
    private SkinnedMeshRenderer? body;
    private RigAnimator? rig;
    private Transform? hand;
    private float thinning;

    /// <summary>Metres by which the flesh around the joints is thicker than a giant's.</summary>
    public float Girth { get; set; }

    /// <summary>Metres from the line of sight beyond which the body stays whole, or 0 if it thins out everywhere.</summary>
    public float Within { get; set; }

    /// <summary>
    /// Metres from the camera within which the body thins out, wherever the hero is. At 0, it does so while it hides him instead.
    /// </summary>
    public float NearCamera { get; set; }

    /// <summary>Whether the body holds a club or hammer that can hide the hero by itself.</summary>
    public bool HoldsThickWeapon { get; set; }

    /// <summary>Whether the body stays as it is even while it hides the hero.</summary>
    public bool IsOff { get; set; }

    protected override void OnStart()
    {
        body = Owner.GetInChildren<SkinnedMeshRenderer>();
        if (HoldsThickWeapon) (rig, hand) = (Get<RigAnimator>(), Transform.Descendant("RightHand"));
    }

    protected override void OnLateUpdate()
    {
        var wanted = IsOff ? 0 : NearCamera > 0 ? NearThinning() : MaxThinning * CoverShare();
        if (thinning == 0 && wanted == 0) return;
        thinning += Math.Clamp(wanted - thinning, -ThinningPerSecond * Clock.Delta, ThinningPerSecond * Clock.Delta);
        parts.Clear();
        Owner.GetAllInChildren(parts);
        foreach (var part in parts)
        {
            if (part.Material is not { } material || !material.Has(Thinned)) continue;
            part.Write(Thinned, thinning > 0 ? new(thinning) : null);
            if (Within > 0) part.Write(ThinnedWithin, thinning > 0 ? new(Within) : null);
        }
    }

    /// <summary>Returns the share of an upright body that disappears because the camera is near: all of it right before the camera.</summary>
    private float NearThinning()
    {
        var camera = Camera.Main;
        if (camera == null) return 0;
        var offset = camera.Transform.Position - Transform.Position;
        offset.Y -= Math.Clamp(offset.Y, 0, BodyHeight);
        var within = NearCamera - offset.Length();
        return float.Lerp(MaxThinning * Math.Clamp(within / NearRim, 0, 1), 1, Math.Clamp((within - NearRim) / LastRim, 0, 1));
    }

    /// <summary>Returns how much the joint or part of a weapon that is most in the way hides the hero, from 0 to 1.</summary>
    private float CoverShare()
    {
        var (camera, target) = (Camera.Main, ShaderGlobals.Vector(ViewTarget));
        if (camera == null || target.W == 0 || body == null) return 0;
        var eye = camera.Transform.Position;
        var toHero = new Vector3(target.X, target.Y, target.Z) - eye;
        var cover = 0f;
        foreach (var joint in body.Bones) cover = MathF.Max(cover, CoverShare(joint!.Position - eye, toHero));
        if (rig != null && hand != null)
            for (var i = 1; i <= WeaponPlaces; i++)
                cover = MathF.Max(cover, CoverShare(hand.PointToWorld(rig.WeaponTipLocal * i / WeaponPlaces) - eye, toHero));
        return MathF.Min(cover, 1);
    }

    /// <summary>Returns how much a joint hides the hero, from 1 if it does fully to less than 0. Both places are relative to the camera.</summary>
    private float CoverShare(Vector3 toJoint, Vector3 toHero)
    {
        var lengthSquared = toHero.LengthSquared();
        var mostShare = MathF.Min(MaxDistanceShare + Girth / MathF.Sqrt(lengthSquared), 1);
        var viewShare = Vector3.Dot(toJoint, toHero) / lengthSquared;
        if (viewShare < 0 || viewShare > mostShare) return 0;
        // The shortest way from the line of sight to the joint. Its height counts less, since the hero is taller than he is wide.
        toJoint = (toJoint - viewShare * toHero) * new Vector3(1, .73f, 1);
        return 1 - (toJoint.Length() - float.Lerp(CameraRadius, HeroRadius, viewShare) - Girth) / Rim;
    }
}
