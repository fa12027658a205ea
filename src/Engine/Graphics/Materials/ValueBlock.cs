using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>Values for a shader by name: numbers, colours, matrices, rows of these, and textures.</summary>
public sealed class ValueBlock
{
    private int[] ids = new int[4];
    private Value[] values = new Value[4];

    public int Count { get; private set; }

    /// <summary>Counts the changes.</summary>
    internal int Version { get; private set; }

    public void Set(PropertyId id, float value) => Entry(id).Numbers = new(value);

    public void Set(PropertyId id, Vector4 value) => Entry(id).Numbers = value;

    public void Set(PropertyId id, Texture? texture) => Entry(id).Texture = texture;

    public void Set(PropertyId id, in Matrix4x4 matrix) =>
        Set(id, MemoryMarshal.Cast<Matrix4x4, Vector4>(new ReadOnlySpan<Matrix4x4>(in matrix)));

    /// <summary>Copies a row of values.</summary>
    public void Set(PropertyId id, ReadOnlySpan<Vector4> row)
    {
        ref var entry = ref Entry(id);
        if (entry.Row?.Length != row.Length) entry.Row = new Vector4[row.Length];
        row.CopyTo(entry.Row);
    }

    public bool Has(PropertyId id) => Place(id) >= 0;

    public float Float(PropertyId id) => Vector(id).X;

    /// <summary>Returns the value, or zeros when there is none.</summary>
    public Vector4 Vector(PropertyId id) => Place(id) is >= 0 and var place ? values[place].Numbers : default;

    public Texture? Texture(PropertyId id) => Place(id) is >= 0 and var place ? values[place].Texture : null;

    public ReadOnlySpan<Vector4> Row(PropertyId id) => Place(id) is >= 0 and var place ? values[place].Row : [];

    public void Remove(PropertyId id)
    {
        if (Place(id) is not (>= 0 and var place)) return;
        Count--;
        Version++;
        (ids[place], values[place], values[Count]) = (ids[Count], values[Count], default);
    }

    public void Clear()
    {
        Array.Clear(values);
        Count = 0;
        Version++;
    }

    public void CopyFrom(ValueBlock other)
    {
        Clear();
        AddFrom(other);
    }

    /// <summary>Copies all values of another block, and keeps the others.</summary>
    public void AddFrom(ValueBlock other)
    {
        for (var i = 0; i < other.Count; i++)
        {
            ref readonly var source = ref other.values[i];
            ref var entry = ref Entry(other.ids[i]);
            var row = entry.Row?.Length == source.Row?.Length ? entry.Row : new Vector4[source.Row!.Length];
            source.Row.AsSpan().CopyTo(row);
            entry = source with { Row = row };
        }
    }

    internal PropertyId IdAt(int index) => PropertyId.At(ids[index]);

    /// <summary>Returns the value without copying it. If there is none, the result means nothing.</summary>
    internal ref readonly Value Find(PropertyId id, out bool found)
    {
        var place = Place(id);
        found = place >= 0;
        return ref values[found ? place : 0];
    }

    private int Place(PropertyId id) => Place(id.Index);

    private int Place(int id) => ids.AsSpan(0, Count).IndexOf(id);

    private ref Value Entry(PropertyId id) => ref Entry(id.Index);

    private ref Value Entry(int id)
    {
        Version++;
        var place = Place(id);
        if (place >= 0) return ref values[place];
        if (Count == ids.Length)
        {
            Array.Resize(ref ids, Count * 2);
            Array.Resize(ref values, Count * 2);
        }
        ids[Count] = id;
        return ref values[Count++];
    }

    internal struct Value
    {
        public Vector4 Numbers;
        public Vector4[]? Row;
        public Texture? Texture;
    }
}
