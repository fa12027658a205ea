using Content.Shaping;

namespace Battlefield.Campaign.Mountains;

/// <summary>Baked shadows of trees, houses and towers: strips of the same ground, laid over it without sunlight.</summary>
public sealed class Shadows(MountainHeights land)
{
    /// <summary>The shadow on the ground of something that is 1 high, and the unit vector across it.</summary>
    private static readonly Vector3 Along = new Vector3(-CampaignLight.ToSun.X, 0, -CampaignLight.ToSun.Z) / CampaignLight.ToSun.Y,
        Aside = Vector3.Normalize(new Vector3(-CampaignLight.ToSun.Z, 0, CampaignLight.ToSun.X));

    public Shape Shape { get; } = new();

    /// <summary>Adds the shadow of something upright.</summary>
    /// <param name="taper">Share of its width that the shadow loses towards its far end; 1 for one that ends in a tip.</param>
    public void Cast(Vector3 foot, float halfWidth, float height, float taper, int parts = 1)
    {
        for (var part = 0; part < parts; part++)
        {
            float nearShare = (float)part / parts, farShare = (part + 1f) / parts;
            Vector3 from = foot + Along * height * nearShare, to = foot + Along * height * farShare;
            Vector3 nearSide = Aside * halfWidth * (1 - taper * nearShare), farSide = Aside * halfWidth * (1 - taper * farShare);
            Vector3 a = On(from - nearSide), b = On(from + nearSide), c = On(to + farSide), d = On(to - farSide);
            var ground = Relief.Ground((a + c) / 2, land.Normal((a + c) / 2, 1.4f), part);
            if (taper == 1 && farShare == 1) Shape.Facet(a, b, c, Vector3.UnitY, ground);
            else Shape.Slab(a, b, c, d, Vector3.UnitY, ground);
        }
    }

    private Vector3 On(Vector3 at) => land.On(at.X, at.Z) + Vector3.UnitY * .11f;
}
