namespace Roguelike.Rig;

/// <summary>Converts seconds of the game into times of a clip, with straight lines between its keys.</summary>
public sealed class ClipTimeline
{
    /// <summary>
    /// The keys in their order: seconds since the action began, and the time in the clip. The longest action is a blow, with five keys
    /// and another for coming to rest.
    /// </summary>
    private readonly Vector2[] keys = new Vector2[6];

    public int Count { get; private set; }

    /// <summary>Seconds at which the last key comes.</summary>
    public float Last => Count > 0 ? keys[Count - 1].X : 0;

    /// <summary>Returns the seconds at which a key comes.</summary>
    public float Time(int key) => keys[key].X;

    public void Clear() => Count = 0;

    /// <summary>Adds a key. Keys never share a time: a later one comes at least a moment later.</summary>
    public void Add(float time, float clip)
    {
        if (Count > 0) time = MathF.Max(time, Last + .001f);
        keys[Count++] = new(time, clip);
    }

    public void Set(params ReadOnlySpan<Vector2> all)
    {
        Clear();
        foreach (var key in all) Add(key.X, key.Y);
    }

    /// <summary>Returns the time in the clip at these seconds. Before the first key and after the last one it stands still.</summary>
    public float At(float time)
    {
        if (Count == 0) return 0;
        if (time <= keys[0].X) return keys[0].Y;
        for (var i = 1; i < Count; i++)
            if (time <= keys[i].X) return Smooth.Mix(keys[i - 1].Y, keys[i].Y, Smooth.Share(keys[i - 1].X, keys[i].X, time));
        return keys[Count - 1].Y;
    }
}
