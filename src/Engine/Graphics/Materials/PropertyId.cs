namespace Engine.Graphics;

/// <summary>The name of a shader's value. Strings convert to it; keep one that is used every frame in a static field.</summary>
public readonly record struct PropertyId
{
    private static readonly Dictionary<string, int> Known = [];
    private static readonly List<string> Names = [];

    private PropertyId(int index) => Index = index;

    internal int Index { get; }

    public static implicit operator PropertyId(string name)
    {
        lock (Known)
        {
            if (Known.TryGetValue(name, out var index)) return new(index);
            Known[name] = Names.Count;
            Names.Add(name);
            return new(Names.Count - 1);
        }
    }

    internal static PropertyId At(int index) => new(index);

    public override string ToString()
    {
        lock (Known) return Names[Index];
    }
}
