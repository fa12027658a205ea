using System.Buffers.Binary;
using System.Numerics;
using System.Text;
using Engine.Numerics;

namespace Engine.Networking;

/// <summary>
/// Reads values from bytes that a stranger may have written: sizes are checked against the bytes that are left before memory is
/// reserved, and numbers that no game can count with are refused.
/// </summary>
public sealed class WireReader(ReadOnlyMemory<byte> data)
{
    /// <summary>The largest number that any clock, purse or wound reaches.</summary>
    private const double MaxNumber = 1e9;

    /// <summary>Most metres from a place to the middle of the world.</summary>
    private const double MaxDistance = 1e6;

    private int at;

    public int Left => data.Length - at;

    public byte Byte() => Next(1)[0];

    public bool Bool() => Byte() switch
    {
        0 => false,
        1 => true,
        var other => throw new WireException($"{other} is neither true nor false"),
    };

    /// <summary>Reads a whole number as <see cref="WireWriter.Unsigned"/> writes it.</summary>
    public ulong Unsigned()
    {
        var first = Byte();
        if (first <= 240) return first;
        if (first < 249) return 240 + (first - 241u) * 256 + Byte();
        if (first == 249) return 2288 + Byte() * 256u + Byte();
        ulong value = 0;
        for (var shift = 0; shift < (first - 247) * 8; shift += 8) value |= (ulong)Byte() << shift;
        return value;
    }

    public long Signed()
    {
        var value = Unsigned();
        return (long)(value >> 1) ^ -(long)(value & 1);
    }

    public int Int()
    {
        var value = Signed();
        return value is >= int.MinValue and <= int.MaxValue ? (int)value : throw new WireException($"{value} is out of range");
    }

    public uint UInt()
    {
        var value = Unsigned();
        return value <= uint.MaxValue ? (uint)value : throw new WireException($"{value} is out of range");
    }

    /// <summary>Reads a number; beyond either end it counts as that end.</summary>
    public int Int(int least, int most) => Math.Clamp(Int(), least, most);

    public long Long() => BinaryPrimitives.ReadInt64LittleEndian(Next(8));

    public float Float()
    {
        var value = BinaryPrimitives.ReadSingleLittleEndian(Next(4));
        return MathF.Abs(value) <= MaxNumber ? value : throw new WireException($"{value} is no number, or too large");
    }

    /// <summary>Reads a number; beyond either end it counts as that end.</summary>
    public float Float(float least, float most) => Math.Clamp(Float(), least, most);

    public double Double()
    {
        var value = BinaryPrimitives.ReadDoubleLittleEndian(Next(8));
        return Math.Abs(value) <= MaxNumber ? value : throw new WireException($"{value} is no number, or too large");
    }

    public Vector3 Vector()
    {
        Vector3 value = new(Float(), Float(), Float());
        return value.LengthSquared() <= MaxDistance * MaxDistance ? value : throw new WireException($"the position {value.Format()} is out of range");
    }

    /// <summary>Reads a value of an enumeration, which travels as a byte.</summary>
    public T OneOf<T>()
        where T : struct, Enum
    {
        var value = (T)Enum.ToObject(typeof(T), Byte());
        return Enum.IsDefined(value) ? value : throw new WireException($"there is no {typeof(T).Name} {value}");
    }

    public string Text()
    {
        var size = BinaryPrimitives.ReadUInt16LittleEndian(Next(2));
        return size == 0 ? "" : Encoding.UTF8.GetString(Next(size - 1));
    }

    /// <summary>Reads a text, and cuts it if it has more letters.</summary>
    public string Text(int most)
    {
        var text = Text();
        return text.Length > most ? text[..most] : text;
    }

    /// <summary>Returns a part of the message itself, valid as long as the message is being handled.</summary>
    public ReadOnlyMemory<byte> Bytes()
    {
        var size = Count();
        var start = at;
        Next(size);
        return data.Slice(start, size);
    }

    public T[] List<T>()
    {
        var values = new T[Count()];
        var codec = Codecs.Of<T>();
        for (var i = 0; i < values.Length; i++) values[i] = codec.Read(this);
        return values;
    }

    /// <summary>Throws if bytes are left, since a reader must know the whole message.</summary>
    public void End()
    {
        if (Left > 0) throw new WireException($"the message has {Left} bytes too many");
    }

    /// <summary>Reads the length of a list. A missing list counts as an empty one.</summary>
    private int Count()
    {
        var count = Math.Max(Unsigned(), 1) - 1;
        return count <= (ulong)Left
            ? (int)count
            : throw new WireException($"a list of {count} entries doesn't fit into the {Left} bytes that are left");
    }

    private ReadOnlySpan<byte> Next(int size)
    {
        if (size > Left) throw new WireException("the message ends too early");
        var next = data.Span.Slice(at, size);
        at += size;
        return next;
    }
}
