using System.Buffers.Binary;
using System.Numerics;
using System.Text;

namespace Engine.Networking;

/// <summary>
/// Writes values as bytes. Whole numbers take as many as they need, and the first byte tells how many that are. Texts, lists and rows
/// of bytes begin with their length plus one, since 0 means that there is none.
/// </summary>
public sealed class WireWriter
{
    /// <summary>Most bytes of a text, whose length is counted in two bytes.</summary>
    public const int LongestText = ushort.MaxValue - 1;

    private byte[] buffer = new byte[64];

    public int Length { get; private set; }

    public ReadOnlySpan<byte> Written => buffer.AsSpan(0, Length);

    public void Clear() => Length = 0;

    public void Byte(byte value) => Next(1)[0] = value;

    public void Bool(bool value) => Byte(value ? (byte)1 : (byte)0);

    /// <summary>
    /// Writes a whole number: up to 240 as a single byte, up to 2287 in two, up to 67823 in three; a larger one as 247 plus the number of
    /// its bytes, and then those bytes, the lowest first.
    /// </summary>
    public void Unsigned(ulong value)
    {
        if (value <= 240) Byte((byte)value);
        else if (value < 2288)
        {
            Byte((byte)(241 + (value - 240) / 256));
            Byte((byte)(value - 240));
        }
        else if (value < 67824)
        {
            Byte(249);
            Byte((byte)((value - 2288) / 256));
            Byte((byte)(value - 2288));
        }
        else
        {
            var size = BitOperations.Log2(value) / 8 + 1;
            Byte((byte)(247 + size));
            for (; size > 0; size--, value >>= 8) Byte((byte)value);
        }
    }

    /// <summary>Writes a whole number of either sign: doubled, and turned round below zero, so that small ones stay small.</summary>
    public void Signed(long value) => Unsigned((ulong)(value << 1 ^ value >> 63));

    public void Long(long value) => BinaryPrimitives.WriteInt64LittleEndian(Next(8), value);

    public void Float(float value) => BinaryPrimitives.WriteSingleLittleEndian(Next(4), value);

    public void Double(double value) => BinaryPrimitives.WriteDoubleLittleEndian(Next(8), value);

    public void Vector(Vector3 value)
    {
        Float(value.X);
        Float(value.Y);
        Float(value.Z);
    }

    public void Text(string value)
    {
        var size = Encoding.UTF8.GetByteCount(value);
        if (size > LongestText) throw new ArgumentException($"A text of {size} bytes can't be sent; the longest has {LongestText}.", nameof(value));
        BinaryPrimitives.WriteUInt16LittleEndian(Next(2), (ushort)(size + 1));
        Encoding.UTF8.GetBytes(value, Next(size));
    }

    public void Bytes(ReadOnlySpan<byte> value)
    {
        Unsigned((ulong)value.Length + 1);
        value.CopyTo(Next(value.Length));
    }

    public void List<T>(IReadOnlyCollection<T> values)
    {
        Unsigned((ulong)values.Count + 1);
        var codec = Codecs.Of<T>();
        foreach (var value in values) codec.Write(this, value);
    }

    private Span<byte> Next(int size)
    {
        if (Length + size > buffer.Length) Array.Resize(ref buffer, Math.Max(buffer.Length * 2, Length + size));
        var next = buffer.AsSpan(Length, size);
        Length += size;
        return next;
    }
}
