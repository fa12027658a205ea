using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Desktop.Rendering;

/// <summary>Sorts everything that throws shadows into still and moving things, and notes where still ones have come or gone.</summary>
internal sealed class ShadowCasters
{
    /// <summary>Frames without moving after which a thing counts as still.</summary>
    private const int Rest = 30;

    /// <summary>
    /// Most things that can appear or leave their places in one frame and count as moving until they rest, since a few usually fly or
    /// fall. Any further ones belong to a place that is new, or was put elsewhere.
    /// </summary>
    private const int Few = 24;

    private int look, arrivals, frame, ended;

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
        if (Clock.Frame > frame && frame > ended) EndFrame();
        frame = Clock.Frame;
        look++;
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
            if (state.IsShadowCached && state.LastChecked == look) Still[kept++] = Still[i];
            else if (state.IsShadowCached) Leave(state);
        }
        Still.RemoveRange(kept, Still.Count - kept);
    }

    public void EndFrame()
    {
        ended = frame;
        NewlyStill.Clear();
        Left.Clear();
    }

    private void Check(MeshRenderer thing)
    {
        var state = thing.MovementCheck;
        state.LastChecked = look;
        var (isNew, stood, before) = (!state.IsKnown, state.IsShadowCached, state.Bounds);
        if (state.HasMoved(thing))
        {
            if (stood) Left.Add(before);
            state.IsShadowCached = false;
            var isPlace = (isNew || stood) && (look == 1 || ++arrivals > Few);
            if (!isPlace) state.LastMoved = Clock.Frame;
        }
        if (state.IsShadowCached) return;
        if (Clock.Frame - state.LastMoved < Rest)
        {
            Moving.Add(thing);
            return;
        }
        state.IsShadowCached = true;
        if (!stood) Still.Add(thing);
        NewlyStill.Add(thing);
    }

    private void Leave(MovementCheck state)
    {
        Left.Add(state.Bounds);
        state.IsShadowCached = false;
    }
}
