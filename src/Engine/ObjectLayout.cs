using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>How <see cref="ObjectWriter"/> and <see cref="ObjectReader"/> see the objects of a type.</summary>
internal static class ObjectLayout
{
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> KnownFields = new();
    private static readonly ConcurrentDictionary<Type, bool> KnownPlain = new();

    /// <summary>Returns all fields of a type, beginning with those of its base types.</summary>
    public static FieldInfo[] Fields(Type type) => KnownFields.GetOrAdd(type, static type =>
    [
        .. type.BaseType is { } parent ? Fields(parent) : [],
        // Reflection gives them in any order.
        .. type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            .OrderBy(static field => field.MetadataToken),
    ]);

    /// <summary>Whether values of a type are nothing but their bytes, so that they refer to no object.</summary>
    public static bool IsPlain(Type type) => KnownPlain.GetOrAdd(type, static type =>
        type.IsPointer || type == typeof(nint) || type == typeof(nuint) ? throw new NotSupportedException("Pointers can't be kept.")
        : type.IsPrimitive || type.IsEnum || type.IsValueType && Array.TrueForAll(Fields(type), static field => IsPlain(field.FieldType)));

    /// <summary>Returns the type of which an object is made that is declared as another: arrays and tables may be declared by interfaces.</summary>
    public static Type ToMake(Type declared) =>
        declared is not { IsInterface: true, IsGenericType: true } ? declared
        : declared.GetGenericArguments() is [var key, var value] ? typeof(Dictionary<,>).MakeGenericType(key, value)
        : declared.GetGenericArguments()[0].MakeArrayType();

    /// <summary>Returns the memory of an array of plain values.</summary>
    public static Span<byte> Bytes(Array values) => MemoryMarshal.CreateSpan(
        ref MemoryMarshal.GetArrayDataReference(values), values.Length * RuntimeHelpers.SizeOf(values.GetType().GetElementType()!.TypeHandle));
}
