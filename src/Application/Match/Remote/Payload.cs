using System.Buffers;
using System.Buffers.Binary;
using System.Text;

namespace Application.Match.Remote;

/// <summary>Writes the values of a command one after the other: numbers with their highest byte first, texts after their length.</summary>
internal sealed class PayloadWriter
{
    private readonly ArrayBufferWriter<byte> written = new();

    public ReadOnlyMemory<byte> Written => written.WrittenMemory;

    public void Int(int value)
    {
        BinaryPrimitives.WriteInt32BigEndian(written.GetSpan(sizeof(int)), value);
        written.Advance(sizeof(int));
    }

    public void Number(ulong value)
    {
        BinaryPrimitives.WriteUInt64BigEndian(written.GetSpan(sizeof(ulong)), value);
        written.Advance(sizeof(ulong));
    }

    public void Real(double value) => Number(BitConverter.DoubleToUInt64Bits(value));

    public void Text(string value)
    {
        Int(Encoding.UTF8.GetByteCount(value));
        Encoding.UTF8.GetBytes(value, written);
    }

    public void Bytes(ReadOnlySpan<byte> value) => written.Write(value);
}

/// <summary>Reads values that a <see cref="PayloadWriter"/> has written on another machine.</summary>
/// <exception cref="FormatException">The payload is too short or too long.</exception>
/// <exception cref="ArgumentException">A text isn't valid UTF-8.</exception>
internal sealed class PayloadReader(ReadOnlyMemory<byte> payload)
{
    /// <summary>Throws for bytes that aren't valid text.</summary>
    private static readonly UTF8Encoding Strict = new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);

    private ReadOnlyMemory<byte> rest = payload;

    public int Int() => BinaryPrimitives.ReadInt32BigEndian(Take(sizeof(int)));

    public ulong Number() => BinaryPrimitives.ReadUInt64BigEndian(Take(sizeof(ulong)));

    public double Real() => BitConverter.UInt64BitsToDouble(Number());

    public string Text() => Strict.GetString(Take(Int()));

    /// <summary>Throws if anything is left over.</summary>
    public void End()
    {
        if (!rest.IsEmpty) throw new FormatException("The payload goes on after its end.");
    }

    private ReadOnlySpan<byte> Take(int count)
    {
        if (count < 0 || count > rest.Length) throw new FormatException("The payload ends too early.");
        var taken = rest.Span[..count];
        rest = rest[count..];
        return taken;
    }
}
