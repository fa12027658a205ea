namespace Battlefield.Campaign.Mountains;

/// <summary>All of the land that is the same however far the player has come. It is made once.</summary>
public sealed class Country
{
    private static readonly Lazy<Country> Made = new(static () => new());

    private Country()
    {
        Shadows shadows = new(Land);
        var woods = Woods.Grow(Land, shadows);
        Meshes =
        [
            Relief.Cut(Land), woods.ToRelief("Woods", Land, .85f), shadows.Shape.ToRelief("Shadows", Land, .9f, shaded: true),
            River.Pour().ToRelief("River", Land, 1), Bridge.Build(Land).ToRelief("Bridge", Land),
        ];
    }

    public static Country Whole => Made.Value;

    public Massif Land { get; } = new();

    public Mesh[] Meshes { get; }
}
