namespace Roguelike.World;

/// <summary>Thins a big body out while it hides the hero.</summary>
public sealed class CoverThinning : BodyThinning
{
    /// <summary>Metres from the line of sight within which a joint hides the hero fully: at the camera, and at the hero.</summary>
    private const float CameraRadius = .45f, HeroRadius = .8f;

    /// <summary>Metres outside of these over which a joint hides him less and less.</summary>
    private const float Rim = .3f;

    /// <summary>Share of the way from the camera to the hero beyond which a body is too close to him to hide him.</summary>
    private const float MaxDistanceShare = .92f;

    /// <summary>Number of places along a thick weapon that can hide the hero like a joint.</summary>
    private const int WeaponPlaces = 3;

    private static readonly PropertyId ViewTarget = "_RLViewTarget";

    private SkinnedMeshRenderer? body;
    private RigAnimator? rig;
    private Transform? hand;

    /// <summary>Metres by which the flesh around the joints is thicker than a giant's.</summary>
    public float Girth { get; set; }

    /// <summary>Whether the body holds a club or hammer that can hide the hero by itself.</summary>
    public bool HoldsThickWeapon { get; set; }

    /// <summary>Whether the body stays as it is even while it hides the hero.</summary>
    public bool IsOff { get; set; }

    protected override void OnStart()
    {
        body = Owner.GetInChildren<SkinnedMeshRenderer>();
        if (HoldsThickWeapon) (rig, hand) = (Get<RigAnimator>(), Transform.Descendant("RightHand"));
    }

    protected override float FindShare() => IsOff ? 0 : MaxThinning * CoverShare();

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
