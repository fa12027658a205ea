namespace Roguelike.World;

/// <summary>Thins a body out, so that a player can see through it: as a whole, or only near his line of sight to the hero.</summary>
[Order(10000)]
public abstract class BodyThinning : Component
{
    /// <summary>Share of the body that disappears at most while it is only in the way.</summary>
    protected const float MaxThinning = .8f;

    /// <summary>Most by which that share changes in a second.</summary>
    private const float ThinningPerSecond = 4;

    private static readonly PropertyId Thinned = "_Thinned", ThinnedWithin = "_ThinnedWithin";

    private readonly List<Renderer> parts = [];
    private float thinning;

    /// <summary>Metres from the line of sight beyond which the body stays whole, or 0 if it thins out everywhere.</summary>
    public float Within { get; set; }

    protected override void OnLateUpdate()
    {
        var wanted = FindShare();
        if (thinning == 0 && wanted == 0) return;
        thinning += Math.Clamp(wanted - thinning, -ThinningPerSecond * Clock.Delta, ThinningPerSecond * Clock.Delta);
        parts.Clear();
        Owner.GetAllInChildren(parts);
        foreach (var part in parts)
        {
            if (part.Material is not { } material || !material.Has(Thinned)) continue;
            part.Write(Thinned, thinning > 0 ? new(thinning) : null);
            if (Within > 0) part.Write(ThinnedWithin, thinning > 0 ? new(Within) : null);
        }
    }

    /// <summary>Returns the share of the body that should disappear now.</summary>
    protected abstract float FindShare();
}
