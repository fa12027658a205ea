using Battlefield.Land.Form;

namespace Battlefield.Sky;

/// <summary>The mist and the clouds of a land, prepared before its scene opens.</summary>
internal sealed class Air(LandForm land, float water)
{
    /// <summary>Metres beyond the map's edge up to which peaks get banks of cloud, since they can be seen.</summary>
    private const float VisibleMargin = 15;

    /// <summary>Metres between the places at which the land's height is read.</summary>
    private const float PeakStep = 4;

    private readonly Mesh[] mist = HollowMist.Lay(land, water);
    private readonly MountainCloud[] banks = MountainCloudPlacement.Plan(Peaks(land));

    public void Raise(Transform root)
    {
        root.Owner.Add<HollowMist>().Raise(mist);
        root.Owner.Add<MountainCloudPresentation>().Raise(banks);
        root.Owner.Add<AlpineCloudPresentation>();
    }

    private static IEnumerable<Vector3> Peaks(LandForm land)
    {
        for (var z = land.Low.Y; z < land.High.Y; z += PeakStep)
            for (var x = land.Low.X; x < land.High.X; x += PeakStep)
                if (land.Beyond(x, z) < VisibleMargin) yield return land.On(x, z);
    }
}
