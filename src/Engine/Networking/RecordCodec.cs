using System.Linq.Expressions;
using System.Reflection;

namespace Engine.Networking;

/// <summary>
/// Sends a record as the parameters of its constructor, in order, so that a codec needn't list them again. Codecs for the parameters'
/// own types must be registered before.
/// </summary>
public static class RecordCodec
{
    /// <param name="longestText">Length at which longer texts are cut.</param>
    public static void Register<T>(int longestText)
    {
        var (to, value, from) = (Expression.Parameter(typeof(WireWriter)), Expression.Parameter(typeof(T)), Expression.Parameter(typeof(WireReader)));
        var constructor = typeof(T).GetConstructors().MaxBy(static one => one.GetParameters().Length);
        var parts = constructor?.GetParameters() ?? [];
        Expression[] writes = [Expression.Empty(), .. parts.Select(part => Write(to, Expression.Property(value, part.Name!)))];
        var reads = parts.Select(part => Read(from, part.ParameterType, longestText));
        Codecs.Register(
            Expression.Lambda<Action<WireWriter, T>>(Expression.Block(writes), to, value).Compile(),
            Expression.Lambda<Func<WireReader, T>>(constructor is null ? Expression.Default(typeof(T)) : Expression.New(constructor, reads), from)
                .Compile());
    }

    private static Expression Write(Expression to, Expression part) =>
        part.Type.IsEnum ? Expression.Call(to, nameof(WireWriter.Byte), null, Expression.Convert(part, typeof(byte)))
        : part.Type.IsArray ? Expression.Call(to, nameof(WireWriter.List), [part.Type.GetElementType()!], part)
        : Expression.Invoke(CodecOf(part.Type, nameof(Codec<int>.Write)), to, part);

    private static Expression Read(Expression from, Type part, int longestText) =>
        part.IsEnum ? Expression.Call(from, nameof(WireReader.OneOf), [part])
        : part.IsArray ? Expression.Call(from, nameof(WireReader.List), [part.GetElementType()!])
        : part == typeof(string) ? Expression.Call(from, nameof(WireReader.Text), null, Expression.Constant(longestText))
        : Expression.Invoke(CodecOf(part, nameof(Codec<int>.Read)), from);

    private static Expression CodecOf(Type part, string way)
    {
        var find = typeof(Codecs).GetMethod(nameof(Codecs.Of), BindingFlags.Public | BindingFlags.Static)!;
        return Expression.Property(Expression.Constant(find.MakeGenericMethod(part).Invoke(null, null)), way);
    }
}
