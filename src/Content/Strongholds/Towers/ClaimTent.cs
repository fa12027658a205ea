using Content.Strongholds.Walls;
using Engine;

namespace Content.Strongholds.Towers;

/// <summary>The tent that a village puts up in a ruin that it alone may raise: its colour is seen from every side and from above.</summary>
public static class ClaimTent
{
    private static readonly Lazy<Model> Tent = new(static () =>
    {
        Edifice made = new();
        made.Tent(new(0, .5f, 0), new(2.1f, 2.1f), 2.3f, 4.1f);
        made.Flag(new(0, 4.2f, 0), 2.6f, 2.6f, 1.5f);
        made.Torches.Add(new(1.6f, .6f, -3.6f));
        return new("Claim", made);
    });

    /// <summary>Its owner's banner gives it its colour.</summary>
    public static Structure PutUp(Transform ruin) => Tent.Value.Stand(ruin);
}
