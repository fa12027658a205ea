using Content.Bodies;

namespace Roguelike.Feel;

/// <summary>
/// Places a bowman's bow after each pose: in his hand, or on his back while he needs both hands. The string follows the arrow, which is
/// in his hand from nocking to release.
/// </summary>
[Order(100)]
public sealed class BowmanRig : Component
{
    /// <summary>Times in the clip of the shot, from 0 to 1, at which the arrow is nocked and the bow is raised.</summary>
    private const float NockAt = .172f, RaisedBy = .26f;

    /// <summary>Seconds in which the bow comes down after a shot.</summary>
    private const float LowerSeconds = .6f;

    /// <summary>Seconds in which the bow moves from the hand to the back, or returns.</summary>
    private const float SlingBlend = .12f;

    /// <summary>Seconds in which the string straightens after a shot.</summary>
    private const float StringSnap = .05f;

    /// <summary>The string's points: the bow's upper tip, the nock and the lower tip.</summary>
    private readonly Vector3[] path = new Vector3[3];
    private ActionPose draw;
    private RigAnimator? rig;
    private Animator? animator;
    private Transform bow = null!, arrow = null!, leftHand = null!, rightHand = null!, back = null!;
    private LineRenderer bowString = null!;
    private float drawWeight, slingWeight, stringPull;

    public bool ArrowNocked => arrow.Owner.ActiveSelf;

    public Vector3 ArrowTip => arrow.PointToWorld(new(0, 0, .9f));

    protected override void OnCreate()
    {
        draw = AnimationRigs.Bowman.Pose(RigAnimator.Action.Throw);
        rig = Owner.GetInParents<RigAnimator>();
        animator = Owner.GetInChildren<Animator>();
        (leftHand, rightHand, back) = (Bone("LeftHand"), Bone("RightHand"), Bone("Spine02"));
        bow = Show("Bow", Bowgear.Archer.Bow);
        arrow = Show("HandArrow", Bowgear.Archer.Arrow);
        arrow.Owner.SetActive(false);
        bowString = new SceneObject("BowString", Transform).Add<LineRenderer>();
        (bowString.Material, bowString.Width) = (new(Shader.Find("Sprites/Default")) { Colour = new(.72f, .68f, .6f) }, Curve.Level(.012f));

        Transform Bone(string name) => Transform.Descendant(name).OrNull() ?? Transform;

        Transform Show(string name, Mesh mesh)
        {
            var renderer = new SceneObject(name, Transform).Add<MeshRenderer>();
            (renderer.Mesh, renderer.Material) = (mesh, AnimatedBody.Skin);
            return renderer.Transform;
        }
    }

    protected override void OnLateUpdate()
    {
        var action = rig != null ? rig.Current : RigAnimator.Action.None;
        var aims = action == RigAnimator.Action.Throw;
        var clipTime = aims && animator != null ? animator.ClipTime(draw.State!) : 0;
        var raised = Smooth.Ease((clipTime - NockAt) / (RaisedBy - NockAt));
        drawWeight = raised > drawWeight ? raised : Smooth.Toward(drawWeight, raised, Clock.Delta / LowerSeconds);
        var isSlung = action is RigAnimator.Action.Dodge or RigAnimator.Action.Death;
        slingWeight = Smooth.Toward(slingWeight, isSlung ? 1 : 0, Clock.Delta / SlingBlend);

        var slungShare = Smooth.Ease(slingWeight);
        bow.Place(
            Vector3.Lerp(leftHand.Position, back.PointToWorld(Bowgear.Archer.SlungAt), slungShare),
            Quaternion.Slerp(leftHand.Rotation, back.Rotation * Bowgear.Archer.SlungTurn, slungShare));

        var nocked = aims && clipTime >= NockAt && clipTime < draw.Contact;
        if (nocked != ArrowNocked) arrow.Owner.SetActive(nocked);
        if (nocked) LayArrow();
        stringPull = nocked ? drawWeight : Smooth.Toward(stringPull, 0, Clock.Delta / StringSnap);
        var gear = Bowgear.Archer;
        (path[0], path[2]) = (bow.PointToWorld(gear.UpperTip), bow.PointToWorld(gear.LowerTip));
        path[1] = Vector3.Lerp((path[0] + path[2]) / 2, rightHand.PointToWorld(gear.Nock), stringPull);
        bowString.SetPoints(path);
    }

    /// <summary>Lays the arrow from the hand that pulls the string over the bow's rest.</summary>
    private void LayArrow()
    {
        var nock = rightHand.PointToWorld(Bowgear.Archer.Nock);
        var direction = bow.PointToWorld(Bowgear.Archer.Rest) - nock;
        arrow.Place(nock, Rotations.Look(direction));
    }
}
