using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Desktop.Rendering;

/// <summary>Sorts everything that throws shadows into still and moving things, and notes where still ones have come or gone.</summary>
internal sealed class ShadowCasters
{
    /// <summary>Frames without moving after which a thing counts as still.</summary>
    private const int RestFrames = 30;

    /// <summary>
    /// Most things that can appear or leave their places in one frame and count as moving until they rest, since a few usually fly or
    /// fall. Any further ones belong to a place that is new, or was put elsewhere.
    /// </summary>
    private const int MaxArrivals = 24;

    /// <summary>Number of checks so far.</summary>
    private int checks;

    /// <summary>Things that have appeared or left their places in the present check.</summary>
    private int arrivals;

    /// <summary>The frame of the last check.</summary>
    private int frame;

    /// <summary>The last frame that was ended.</summary>
    private int endedFrame;

    public List<MeshRenderer> Still { get; } = [];

    /// <summary>Things that joined <see cref="Still"/> since the last frame.</summary>
    public List<MeshRenderer> NewlyStill { get; } = [];

    public List<Renderer> Moving { get; } = [];

    /// <summary>Bounds of still things that have left since the last frame.</summary>
    public List<Bounds> Left { get; } = [];

    /// <summary>Checks all things. Arrivals and departures are collected until the frame ends.</summary>
    public void Update()
    {
        // No call ends a frame that only draws pictures on demand.
        if (Clock.Frame > frame && frame > endedFrame) EndFrame();
        frame = Clock.Frame;
        checks++;
        arrivals = 0;
        Moving.Clear();
        foreach (var thing in Renderer.Living)
        {
            if (thing.Shadows == ShadowMode.Off || thing.ForcedOff) continue;
            if (thing is MeshRenderer { Mesh: not null } still) Check(still);
            else if (thing is SkinnedMeshRenderer { Mesh: not null } or CrowdRenderer { Mesh: not null, Count: > 0 }) Moving.Add(thing);
        }
        var kept = 0;
        for (var i = 0; i < Still.Count; i++)
        {
            var state = Still[i].MovementCheck;
            if (state.IsShadowCached && state.LastChecked == checks) Still[kept++] = Still[i];
            else if (state.IsShadowCached) MarkGone(state);
        }
        Still.RemoveRange(kept, Still.Count - kept);
    }

    public void EndFrame()
    {
        endedFrame = frame;
        NewlyStill.Clear();
        Left.Clear();
    }

    private void Check(MeshRenderer thing)
    {
        var state = thing.MovementCheck;
        state.LastChecked = checks;
        var (isNew, wasStill, oldBounds) = (!state.IsKnown, state.IsShadowCached, state.Bounds);
        if (state.HasMoved(thing))
        {
            if (wasStill) Left.Add(oldBounds);
            state.IsShadowCached = false;
            var belongsToNewPlace = (isNew || wasStill) && (checks == 1 || ++arrivals > MaxArrivals);
            if (!belongsToNewPlace) state.LastMoved = Clock.Frame;
        }
        if (state.IsShadowCached) return;
        if (Clock.Frame - state.LastMoved < RestFrames)
        {
            Moving.Add(thing);
            return;
        }
        state.IsShadowCached = true;
        if (!wasStill) Still.Add(thing);
        NewlyStill.Add(thing);
    }

    private void MarkGone(MovementCheck state)
    {
        Left.Add(state.Bounds);
        state.IsShadowCached = false;
    }
}
