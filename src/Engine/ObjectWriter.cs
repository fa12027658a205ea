using System.Collections;
using System.Reflection;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>Writes an object as the values of its fields, and so on for all objects to which it refers.</summary>
/// <param name="describes">
/// Whether the bytes only tell objects apart and are never read. Then functions can be written, too: as their names, the versions of
/// their libraries and what they capture.
/// </param>
internal sealed class ObjectWriter(Stream to, bool describes = false)
{
    /// <summary>The number of each object that was already written. 0 stands for null.</summary>
    private readonly Dictionary<object, int> numbers = new(ReferenceEqualityComparer.Instance);

    /// <param name="type">The type as which the value is declared.</param>
    public void Write(object? value, Type type)
    {
        if (ObjectLayout.IsPlain(type)) WritePlain(value!, type);
        else if (type.IsValueType) WriteFields(value!, type);
        else if (value is null) Write(0);
        else if (numbers.TryGetValue(value, out var number)) Write(number);
        else
        {
            numbers.Add(value, numbers.Count + 1);
            Write(numbers.Count);
            WriteNew(value, type);
        }
    }

    private void WriteNew(object value, Type declared)
    {
        var type = value.GetType();
        if (describes) Write($"{type} {CodeVersion.Of(type.Assembly)}");
        else if (type != ObjectLayout.ToMake(declared)) throw new NotSupportedException($"A {type} that is declared as {declared} can't be kept.");
        switch (value)
        {
            case string text:
                Write(text);
                break;
            case Array items when describes || items.Rank == 1:
                for (var side = 0; side < items.Rank; side++) Write(items.GetLength(side));
                var part = type.GetElementType()!;
                if (ObjectLayout.IsPlain(part)) to.Write(ObjectLayout.Bytes(items));
                else foreach (var item in items) Write(item, part);
                break;
            case IDictionary table when type.GetGenericArguments() is [var keys, var values]:
                Write(table.Count);
                foreach (DictionaryEntry entry in table)
                {
                    Write(entry.Key, keys);
                    Write(entry.Value, values);
                }
                break;
            case SKPath outline when describes:
                Write(outline.ToSvgPathData());
                break;
            case MethodInfo code when describes:
                Write($"{code.DeclaringType} {code} {CodeVersion.Of(code.Module.Assembly)}");
                break;
            case Delegate { HasSingleTarget: true } function when describes:
                Write(function.Method, typeof(MethodInfo));
                Write(function.Target, typeof(object));
                break;
            case Array or Delegate or EngineObject:
                throw new NotSupportedException($"A {type} can't be kept.");
            default:
                WriteFields(value, type);
                break;
        }
    }

    private void WriteFields(object value, Type type)
    {
        foreach (var field in ObjectLayout.Fields(type)) Write(field.GetValue(value), field.FieldType);
    }

    private void WritePlain(object value, Type type)
    {
        var single = Array.CreateInstance(type, 1);
        single.SetValue(value, 0);
        to.Write(ObjectLayout.Bytes(single));
    }

    private void Write(string text)
    {
        Write(text.Length);
        to.Write(MemoryMarshal.AsBytes(text.AsSpan()));
    }

    private void Write(int number) => to.Write(MemoryMarshal.AsBytes(new ReadOnlySpan<int>(in number)));
}
