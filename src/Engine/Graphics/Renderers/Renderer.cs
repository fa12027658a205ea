using System.Numerics;
using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>Base class of everything that can be seen.</summary>
public abstract class Renderer : Component
{
    private static readonly List<Renderer> All = [];
    private int listIndex = -1;
    private ValueBlock? values;
    private Material?[]? ownMaterials;

    /// <summary>One material for each part of the mesh. The array isn't copied, so renderers can share it.</summary>
    public Material?[] Materials { get; set; } = [];

    /// <summary>The first material.</summary>
    public Material? Material
    {
        get => Materials is [var first, ..] ? first : null;
        set => Materials = [value];
    }

    public ShadowMode Shadows { get; set; } = ShadowMode.On;

    /// <summary>Whether the shadows of other things fall on this one.</summary>
    public bool TakesShadows { get; set; } = true;

    /// <summary>Whether the renderer is left out of every picture although it is enabled.</summary>
    public bool ForcedOff { get; set; }

    /// <summary>Metres from the eye up to which the renderer is shown; of a large mesh the nearer stretches stay.</summary>
    public float ShownWithin { get; set; } = float.PositiveInfinity;

    /// <summary>Blended things of a higher layer, and within a layer those of a higher order, are drawn over the others.</summary>
    public int SortingLayer { get; set; }

    public int SortingOrder { get; set; }

    /// <summary>The box around the renderer in the world, also while it is switched off.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>Whether a camera drew the renderer in the last frame.</summary>
    public bool WasSeen => LastSeen >= Clock.Frame - 1;

    /// <summary>Whether the renderer has shader values of its own.</summary>
    public bool HasValues { get; private set; }

    /// <summary>All enabled renderers, in no order.</summary>
    internal static List<Renderer> Living => All;

    internal ValueBlock? Values => HasValues ? values : null;

    internal int LastSeen { get; set; } = int.MinValue;

    /// <summary>Lets the shadow maps find out whether the renderer has moved.</summary>
    internal MovementCheck MovementCheck { get; } = new();

    /// <summary>Returns copies of the materials that are this renderer's alone, made at the first call.</summary>
    public Material?[] OwnMaterials()
    {
        if (!ReferenceEquals(Materials, ownMaterials))
            Materials = ownMaterials = [.. Materials.Select(static shared => shared is null ? null : new Material(shared))];
        return Materials;
    }

    /// <summary>Copies this renderer's own values into a block.</summary>
    public void Read(ValueBlock into)
    {
        into.Clear();
        if (HasValues) into.AddFrom(values!);
    }

    /// <summary>Sets values that override the materials'. The whole block replaces the last one.</summary>
    public void Write(ValueBlock block)
    {
        (values ??= new()).CopyFrom(block);
        HasValues = true;
    }

    /// <summary>Sets one value that overrides the materials', or removes it with null. The renderer's other values stay.</summary>
    public void Write(PropertyId id, Vector4? value)
    {
        if (!HasValues) values?.Clear();
        if (value is { } numbers) (values ??= new()).Set(id, numbers);
        else values?.Remove(id);
        HasValues = values?.Count > 0;
    }

    /// <summary>Removes the renderer's own values, so that the materials' count again.</summary>
    public void ClearValues() => HasValues = false;

    protected override void OnEnable()
    {
        listIndex = All.Count;
        All.Add(this);
    }

    protected override void OnDisable()
    {
        if (listIndex < 0) return;
        All[listIndex] = All[^1];
        All[listIndex].listIndex = listIndex;
        All.RemoveAt(All.Count - 1);
        listIndex = -1;
    }
}
