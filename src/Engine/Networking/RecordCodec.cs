using System.Linq.Expressions;
using System.Reflection;

namespace Engine.Networking;

/// <summary>
/// Sends a record as the parameters of its constructor, in order, so that a codec needn't list them again. Enumerations travel as a
/// byte and arrays as lists. For all other types, also those in arrays, a codec must be registered before.
/// </summary>
public static class RecordCodec
{
    /// <param name="longestText">Length at which longer texts are cut when they arrive; texts in arrays aren't cut.</param>
    public static void Register<T>(int longestText)
    {
        var to = Expression.Parameter(typeof(WireWriter));
        var value = Expression.Parameter(typeof(T));
        var from = Expression.Parameter(typeof(WireReader));
        // Shorter constructors leave some of the record's values to defaults. A record struct without any values has no constructor.
        var constructor = typeof(T).GetConstructors().MaxBy(static one => one.GetParameters().Length);
        var parts = constructor?.GetParameters() ?? [];
        // The empty expression is there for records without values, since a block can't be empty.
        Expression[] writes = [Expression.Empty(), .. parts.Select(part => Write(to, Expression.Property(value, part.Name!)))];
        var reads = parts.Select(part => Read(from, part.ParameterType, longestText));
        Codecs.Register(
            Expression.Lambda<Action<WireWriter, T>>(Expression.Block(writes), to, value).Compile(),
            Expression.Lambda<Func<WireReader, T>>(constructor is null ? Expression.Default(typeof(T)) : Expression.New(constructor, reads), from)
                .Compile());
    }

    private static Expression Write(Expression to, Expression part)
    {
        if (part.Type.IsEnum) return Expression.Call(to, nameof(WireWriter.Byte), null, Expression.Convert(part, typeof(byte)));
        if (part.Type.IsArray) return Expression.Call(to, nameof(WireWriter.List), [part.Type.GetElementType()!], part);
        return Expression.Invoke(CodecFunction(part.Type, nameof(Codec<int>.Write)), to, part);
    }

    private static Expression Read(Expression from, Type part, int longestText)
    {
        if (part.IsEnum) return Expression.Call(from, nameof(WireReader.OneOf), [part]);
        if (part.IsArray) return Expression.Call(from, nameof(WireReader.List), [part.GetElementType()!]);
        if (part == typeof(string)) return Expression.Call(from, nameof(WireReader.Text), null, Expression.Constant(longestText));
        return Expression.Invoke(CodecFunction(part, nameof(Codec<int>.Read)), from);
    }

    /// <summary>Returns the function of a type's codec that writes or reads a value, by the name of its property.</summary>
    private static Expression CodecFunction(Type part, string property)
    {
        var find = typeof(Codecs).GetMethod(nameof(Codecs.Of), BindingFlags.Public | BindingFlags.Static)!;
        return Expression.Property(Expression.Constant(find.MakeGenericMethod(part).Invoke(null, null)), property);
    }
}
