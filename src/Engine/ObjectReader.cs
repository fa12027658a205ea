using System.Collections;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Reads an object that an <see cref="ObjectWriter"/> of the same program has written.</summary>
internal sealed class ObjectReader(Stream from)
{
    /// <summary>The objects read so far, by their numbers.</summary>
    private readonly List<object?> known = [null];

    /// <param name="type">The type as which the value is declared.</param>
    public object? Read(Type type)
    {
        if (ObjectLayout.IsPlain(type)) return ReadPlain(type, 1).GetValue(0);
        if (type.IsValueType) return ReadFields(RuntimeHelpers.GetUninitializedObject(type));
        var number = ReadInt();
        return number < known.Count ? known[number] : ReadNew(ObjectLayout.ToMake(type));
    }

    private object ReadNew(Type type)
    {
        if (type == typeof(string)) return Add(new string((char[])ReadPlain(typeof(char), ReadInt())));
        if (type.IsArray)
        {
            var (part, count) = (type.GetElementType()!, ReadInt());
            if (ObjectLayout.IsPlain(part)) return Add(ReadPlain(part, count));
            var items = Add(Array.CreateInstance(part, count));
            for (var i = 0; i < count; i++) items.SetValue(Read(part), i);
            return items;
        }
        if (type.IsAssignableTo(typeof(IDictionary)))
        {
            var table = Add((IDictionary)Activator.CreateInstance(type)!);
            var parts = type.GetGenericArguments();
            for (var left = ReadInt(); left > 0; left--) table.Add(Read(parts[0])!, Read(parts[1]));
            return table;
        }
        return ReadFields(Add(RuntimeHelpers.GetUninitializedObject(type)));
    }

    private object ReadFields(object made)
    {
        foreach (var field in ObjectLayout.Fields(made.GetType())) field.SetValue(made, Read(field.FieldType));
        return made;
    }

    private Array ReadPlain(Type type, int count)
    {
        var values = Array.CreateInstance(type, count);
        from.ReadExactly(ObjectLayout.Bytes(values));
        return values;
    }

    private int ReadInt()
    {
        var number = 0;
        from.ReadExactly(MemoryMarshal.AsBytes(new Span<int>(ref number)));
        return number;
    }

    private T Add<T>(T made) where T : notnull
    {
        known.Add(made);
        return made;
    }
}
