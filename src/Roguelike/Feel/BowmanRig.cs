namespace Roguelike.Feel;

/// <summary>
/// The bow in a bowman's hand: after each pose it is carried, drawn, or slung on his back while both hands are needed; the string
/// follows the arrow's nock, and the arrow is in his hand from nocking to release.
/// </summary>
[Order(100)]
public sealed class BowmanRig : Component
{
    /// <summary>Moments of the clip in which he draws.</summary>
    private const float NockAt = .172f, RaisedBy = .26f;

    private const float LowerSeconds = .6f, SlingBlend = .12f, StringSnap = .05f;

    private static readonly Quaternion SlungTurn = Turns.Euler(0, 90, 55);
    private static readonly Vector3 Slung = new(.02f, -.02f, -.2f);

    private ActionPose draw;
    private RigAnimator? rig;
    private Animator? animator;
    private Transform bow = null!, bowString = null!, rest = null!, arrow = null!, tip = null!, leftHand = null!, back = null!;
    private Renderer arrowShown = null!;
    private Vector3 grip, slack, nock;
    private Quaternion gripTurn;
    private float drawWeight, slingWeight, stringPull;

    public bool ArrowNocked => arrowShown.Enabled;

    public Vector3 ArrowTip => tip.Position;

    protected override void OnCreate()
    {
        draw = AnimationRigs.Of(AnimationRig.Bowman).Pose(RigAnimator.Action.Throw);
        rig = Owner.GetInParents<RigAnimator>();
        animator = Owner.GetInChildren<Animator>();
        (leftHand, back) = (Find("LeftHand"), Find("Spine02"));
        (bow, bowString, rest, arrow, tip) = (Find("Bow"), Find("BowString"), Find("ArrowRest"), Find("ArrowNock"), Find("ArrowTip"));
        arrowShown = arrow.Get<Renderer>()!;
        (grip, gripTurn, slack, nock) = (bow.LocalPosition, bow.LocalRotation, bowString.LocalPosition, arrow.LocalPosition);

        Transform Find(string name) =>
            Transform.Descendant(name).OrNull() ?? throw new InvalidOperationException($"The bowman has no {name}.");
    }

    protected override void OnLateUpdate()
    {
        var action = rig != null ? rig.Current : RigAnimator.Action.None;
        var aims = action == RigAnimator.Action.Throw;
        var clip = aims && animator != null ? animator.ClipTime(draw.State!) : 0;
        var raised = Smooth.Ease((clip - NockAt) / (RaisedBy - NockAt));
        drawWeight = raised > drawWeight ? raised : Smooth.Toward(drawWeight, raised, Clock.Delta / LowerSeconds);
        var slings = action is RigAnimator.Action.Dodge or RigAnimator.Action.Death;
        slingWeight = Smooth.Toward(slingWeight, slings ? 1 : 0, Clock.Delta / SlingBlend);

        var share = Smooth.Ease(slingWeight);
        var place = Vector3.Lerp(leftHand.Position, back.PointToWorld(Slung), share);
        var turn = Quaternion.Slerp(leftHand.Rotation, back.Rotation * SlungTurn, share);
        bow.Place(place + Vector3.Transform(grip, turn), turn * gripTurn);

        var nocked = aims && clip >= NockAt && clip < draw.Contact;
        if (nocked != ArrowNocked) arrowShown.Enabled = nocked;
        // The arrow lies from the hand that pulls the string over the bow's rest.
        var pulled = arrow.Parent!.PointToWorld(nock);
        if (nocked) arrow.Place(pulled, Turns.Look(rest.Position - pulled));
        stringPull = nocked ? drawWeight : Smooth.Toward(stringPull, 0, Clock.Delta / StringSnap);
        bowString.Position = Vector3.Lerp(bow.PointToWorld(slack), pulled, stringPull);
    }
}
