using System.Numerics;

namespace Content.Armies.Figures;

/// <summary>
/// Colours of a boss's mutations, in the order of BossMutationKind.All in the battlefield. Banners show them in full, his stone only a
/// hint of them.
/// </summary>
public static class Mutations
{
    public static readonly Vector3[] All =
    [
        new(.2f, .7f, .2f), new(1, .2f, .2f), new(.2f, .2f, 1), new(1, .5f, 0), new(.8f, 0, .8f), new(0, .9f, .9f), new(1, .3f, .3f),
    ];

    /// <summary>Returns a mutation's colour as cloth shows it, less pure than the colour itself.</summary>
    public static Vector3 Dye(int mutation)
    {
        var pure = All[mutation];
        return Vector3.Lerp(new(Vector3.Dot(pure, new(.3f, .5f, .2f))), pure, .74f) * .42f + new Vector3(.03f);
    }
}
