using System.Numerics;
using Engine.Numerics;

namespace Engine.Networking;

/// <summary>The codecs of all types that can be sent. A type without one can't.</summary>
public static class Codecs
{
    private static readonly Dictionary<Type, object> Known = new()
    {
        [typeof(bool)] = new Codec<bool>(static (to, value) => to.Bool(value), static from => from.Bool()),
        [typeof(byte)] = new Codec<byte>(static (to, value) => to.Byte(value), static from => from.Byte()),
        [typeof(int)] = new Codec<int>(static (to, value) => to.Signed(value), static from => from.Int()),
        [typeof(uint)] = new Codec<uint>(static (to, value) => to.Unsigned(value), static from => from.UInt()),
        [typeof(float)] = new Codec<float>(static (to, value) => to.Float(value), static from => from.Float()),
        [typeof(double)] = new Codec<double>(static (to, value) => to.Double(value), static from => from.Double()),
        [typeof(string)] = new Codec<string>(static (to, value) => to.Text(value), static from => from.Text()),
        [typeof(Vector3)] = new Codec<Vector3>(static (to, value) => to.Vector(value), static from => from.Vector()),
        // The fourth number of a rotation follows from the other three, if it is made positive first.
        [typeof(Quaternion)] = new Codec<Quaternion>(
            static (to, value) => to.Vector(new Vector3(value.X, value.Y, value.Z) * (value.W < 0 ? -1 : 1)),
            static from =>
            {
                var part = from.Vector();
                var square = part.LengthSquared();
                return square <= 1.001f ? new(part, MathF.Sqrt(MathF.Max(0, 1 - square))) : throw new WireException("a rotation is invalid");
            }),
        [typeof(ValueTuple)] = new Codec<ValueTuple>(static (_, _) => { }, static _ => default),
        [typeof(Colour)] = new Codec<Colour>(
            static (to, value) =>
            {
                to.Float(value.R);
                to.Float(value.G);
                to.Float(value.B);
                to.Float(value.A);
            },
            static from => new(ReadLight(from), ReadLight(from), ReadLight(from), ReadLight(from))),
    };

    static Codecs() => Messages.Register();

    public static void Register<T>(Action<WireWriter, T> write, Func<WireReader, T> read) => Known[typeof(T)] = new Codec<T>(write, read);

    /// <summary>Returns the name of the message type that has this mark.</summary>
    public static string NameOf(ushort mark) => Known.Keys.First(type => MarkOf(type) == mark).Name;

    public static Codec<T> Of<T>() => Known.TryGetValue(typeof(T), out var codec)
        ? (Codec<T>)codec
        : throw new InvalidOperationException($"{typeof(T).Name} can't be sent: register a codec for it.");

    /// <summary>Reads a number of a colour. It may exceed 1, since such colours glow, but no game needs more than 16.</summary>
    private static float ReadLight(WireReader from) => from.Float(0, 16);

    /// <summary>The number that stands for a message type on the wire, the same in every process of one build.</summary>
    internal static class Mark<T>
    {
        public static readonly ushort Value = MarkOf(typeof(T));
    }

    private static ushort MarkOf(Type type)
    {
        // The FNV-1a hash of the full name, folded to two bytes.
        var hash = 2166136261;
        foreach (var letter in type.FullName!) hash = (hash ^ letter) * 16777619;
        return (ushort)(hash ^ hash >> 16);
    }
}
