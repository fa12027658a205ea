using Content.Rigging;

namespace Content.Clips;

/// <summary>Animations of a villager at home, who sits at the fire and warms his hands.</summary>
public static class Villager
{
    private static readonly Stance Seated = new()
    {
        Hips = new(0, -.37f, 0), HipsTurn = new(-4, 0, 0), Back = new(20, 0, 0), Look = new(10, 0, 0),
        LeftFoot = new(X: -.15f, Z: .46f, Yaw: -8), RightFoot = new(.17f, .40f, 12),
        LeftHand = new HandPlace(-.02f, -.52f, .85f, extent: .76f).Bent(-1, -.5f, 0),
        RightHand = new HandPlace(.06f, -.42f, .9f, .8f).Bent(1, -.5f, 0),
    };

    public static readonly BodyClips Rig = new("Villager",
        Moves.Stand(Seated, seconds: 5.6f, depth: .9f, restless: .5f), Kinsman.Rig["Kinsman_Walk"]);
}
