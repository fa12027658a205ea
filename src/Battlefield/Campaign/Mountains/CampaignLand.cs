namespace Battlefield.Campaign.Mountains;

/// <summary>The parts of the campaign's landscape that don't depend on the player's progress. They are made only once.</summary>
public sealed class CampaignLand
{
    private static readonly Lazy<CampaignLand> Shared = new(static () => new());

    private CampaignLand()
    {
        Shadows shadows = new(Land);
        (var woods, var grove, Trees) = Woods.Grow(Land, shadows);
        Meshes =
        [
            Relief.Cut(Land), woods.CreateMesh("Woods", Land, .85f), shadows.Shape.CreateMesh("Shadows", Land, .9f, isShaded: true),
            River.BuildShape().CreateMesh("River", Land, 1), Bridge.Build(Land).CreateMesh("Bridge", Land),
        ];
        Grove = grove.CreateMesh("Grove", Land, .85f);
    }

    public static CampaignLand Whole => Shared.Value;

    public MountainHeights Land { get; } = new();

    public Mesh[] Meshes { get; }

    /// <summary>The trees around the village that some screens show from near by, in the simple form for all other screens.</summary>
    public Mesh Grove { get; }

    public IReadOnlyList<Woods.Tree> Trees { get; }
}
