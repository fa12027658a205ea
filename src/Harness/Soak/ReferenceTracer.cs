using System.Reflection;

namespace Harness.Soak;

/// <summary>Finds out what keeps an object in memory: the way to it from a static field of the game.</summary>
internal static class ReferenceTracer
{
    private const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly string[] GameAssemblies =
        ["Orvane", "Harness", "Battlefield", "Roguelike", "Varrow", "Content", "Engine", "Application", "Domain", "SharedKernel"];

    private static readonly Dictionary<Type, FieldInfo[]> Known = [];

    /// <summary>Returns the shortest way to an object, as a chain of fields.</summary>
    public static string FindPath(object sought)
    {
        List<(object Value, int From, string Field)> seen = [.. Statics().Select(static field => (field.Value, -1, field.Name))];
        HashSet<object> met = new(ReferenceEqualityComparer.Instance);
        for (var at = 0; at < seen.Count; at++)
        {
            var value = seen[at].Value;
            if (ReferenceEquals(value, sought)) return WayTo(at);
            if (!value.GetType().IsValueType && !met.Add(value)) continue;
            if (value is Array all)
            {
                if (HoldsObjects(all.GetType().GetElementType()!))
                    foreach (var one in all) Add(one, at, "[]");
            }
            else
                foreach (var field in FieldsOf(value.GetType())) Add(field.GetValue(value), at, field.Name);
        }
        return "no static field of the game";

        void Add(object? value, int from, string field)
        {
            if (value is not (null or string or MemberInfo or Assembly or Pointer)) seen.Add((value, from, field));
        }

        string WayTo(int at)
        {
            List<string> way = [];
            for (; at >= 0; at = seen[at].From)
                way.Add(seen[at].From < 0 ? seen[at].Field : $"{seen[at].Field} ({seen[at].Value.GetType().Name})");
            way.Reverse();
            return string.Join(" > ", way);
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
        if (Known.TryGetValue(type, out var fields)) return fields;
        List<FieldInfo> found = [];
        for (var at = type; at is not null; at = at.BaseType)
            found.AddRange(at.GetFields(Declared | BindingFlags.Instance).Where(static field => HoldsObjects(field.FieldType)));
        return Known[type] = [.. found];
    }

    private static bool HoldsObjects(Type type) =>
        !type.IsPrimitive && !type.IsEnum && !type.IsPointer && !type.IsByRefLike && !type.IsFunctionPointer && type != typeof(string);
}
