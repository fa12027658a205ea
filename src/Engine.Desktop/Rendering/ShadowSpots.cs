namespace Engine.Desktop.Rendering;

/// <summary>The areas of a shadow map that have changed. Areas that touch each other are merged.</summary>
internal sealed class ShadowSpots
{
    private readonly List<PixelBox> spots = [];

    public int Count => spots.Count;

    public PixelBox this[int index] => spots[index];

    public void Add(PixelBox spot)
    {
        if (spot.IsEmpty) return;
        for (var i = spots.Count - 1; i >= 0; i--)
        {
            if (!spots[i].Touches(spot)) continue;
            spot = spots[i].With(spot);
            spots[i] = spots[^1];
            spots.RemoveAt(spots.Count - 1);
            i = spots.Count;
        }
        spots.Add(spot);
    }

    public void AddAll(ShadowSpots others)
    {
        foreach (var spot in others.spots) Add(spot);
    }

    public void Clear() => spots.Clear();
}
