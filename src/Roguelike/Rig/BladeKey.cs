namespace Roguelike.Rig;

/// <summary>Where a blade points at a time of its clip, in the frame of the body, and how far the arm follows it, from 0 to 1.</summary>
public readonly record struct BladeKey(float Clip, Vector3 Direction, float Reach)
{
    public BladeKey(float clip, float x, float y, float z, float reach = 0)
        : this(clip, new Vector3(x, y, z).Unit(), reach)
    {
    }

    /// <summary>Returns a path that stays the same for the whole clip.</summary>
    public static BladeKey[] Held(float x, float y, float z, float reach = 0) => [new(0, x, y, z, reach), new(1, x, y, z, reach)];

    /// <summary>Returns where the blade points at a time of the clip, and how far the arm follows it.</summary>
    public static (Vector3 Direction, float Reach) At(BladeKey[] path, float clip)
    {
        var index = 1;
        while (index < path.Length - 1 && path[index].Clip < clip) index++;
        var (from, to) = (path[index - 1], path[index]);
        var share = Smooth.Share(from.Clip, to.Clip, clip);
        return (Vectors.Swing(from.Direction, to.Direction, share), Smooth.Mix(from.Reach, to.Reach, share));
    }
}
