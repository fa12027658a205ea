namespace Content.Rigging;

/// <summary>Radius of the flesh around each bone, in metres on a man.</summary>
public static class Flesh
{
    private static readonly float[] Radii =
    [
        .13f, .13f, .14f, .145f, .065f, .09f,
        .06f, .06f, .05f, .045f, .06f, .06f, .05f, .045f,
        .085f, .06f, .045f, .03f, .085f, .06f, .045f, .03f,
    ];

    /// <summary>Returns the radius for a body of any build.</summary>
    public static float Of(Skeleton skeleton, Bone bone) =>
        Radii[(int)bone] * (bone is Bone.LeftHand or Bone.RightHand ? skeleton.Build.HandSize : skeleton.Build.Girth);
}
