using System.Reflection;

namespace Harness.Soak;

/// <summary>Finds out what keeps an object in memory: the way to it from a static field of the game.</summary>
internal static class ReferenceTracer
{
    private const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly string[] GameAssemblies =
        ["Orvane", "Harness", "Battlefield", "Roguelike", "Varrow", "Content", "Engine", "Application", "Domain", "SharedKernel"];

    private static readonly Dictionary<Type, FieldInfo[]> FieldsByType = [];

    /// <summary>Returns the shortest way to an object, as a chain of fields.</summary>
    public static string FindPath(object target)
    {
        List<(object Value, int From, string Field)> found = [.. Statics().Select(static field => (field.Value, -1, field.Name))];
        HashSet<object> visited = new(ReferenceEqualityComparer.Instance);
        for (var index = 0; index < found.Count; index++)
        {
            var value = found[index].Value;
            if (ReferenceEquals(value, target)) return WayTo(index);
            if (!value.GetType().IsValueType && !visited.Add(value)) continue;
            if (value is Array array)
            {
                if (HoldsObjects(array.GetType().GetElementType()!))
                    foreach (var element in array) Add(element, index, "[]");
            }
            else
                foreach (var field in FieldsOf(value.GetType())) Add(field.GetValue(value), index, field.Name);
        }
        return "no static field of the game";

        void Add(object? value, int owner, string field)
        {
            if (value is not (null or string or MemberInfo or Assembly or Pointer)) found.Add((value, owner, field));
        }

        string WayTo(int last)
        {
            List<string> path = [];
            for (; last >= 0; last = found[last].From)
                path.Add(found[last].From < 0 ? found[last].Field : $"{found[last].Field} ({found[last].Value.GetType().Name})");
            path.Reverse();
            return string.Join(" > ", path);
        }
    }

    private static IEnumerable<(string Name, object Value)> Statics() =>
        from assembly in AppDomain.CurrentDomain.GetAssemblies()
        where GameAssemblies.Contains(assembly.GetName().Name!.Split('.')[0])
        from type in assembly.GetTypes()
        where !type.ContainsGenericParameters
        from field in type.GetFields(Declared | BindingFlags.Static)
        where !field.IsLiteral && HoldsObjects(field.FieldType)
        let value = field.GetValue(null)
        where value is not null
        select ($"{type.Name}.{field.Name}", value);

    private static FieldInfo[] FieldsOf(Type type)
    {
        if (FieldsByType.TryGetValue(type, out var fields)) return fields;
        List<FieldInfo> found = [];
        for (var baseType = type; baseType is not null; baseType = baseType.BaseType)
            found.AddRange(baseType.GetFields(Declared | BindingFlags.Instance).Where(static field => HoldsObjects(field.FieldType)));
        return FieldsByType[type] = [.. found];
    }

    private static bool HoldsObjects(Type type) =>
        !type.IsPrimitive && !type.IsEnum && !type.IsPointer && !type.IsByRefLike && !type.IsFunctionPointer && type != typeof(string);
}
