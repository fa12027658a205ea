using Engine.Graphics;

namespace Engine;

/// <summary>
/// Resources that code asks for by path and type: the same path may name a mesh and a material. A file beside the program takes
/// precedence over what the program makes itself; each is read or made once, when it is first asked for.
/// </summary>
public static class Resources
{
    private static readonly Dictionary<(string Path, Type Kind), Func<object?>> Makers = [];
    private static readonly Dictionary<(string Path, Type Kind), object?> Found = [];
    private static readonly HashSet<(string Path, Type Kind)> Missed = [];

    /// <summary>The folder of resource files, which are named by the resource's path and an ending that fits its type.</summary>
    public static string Folder { get; set; } = Path.Combine(Platform.Current.ProgramFolder, "Resources");

    /// <summary>Registers how a resource is made.</summary>
    public static void Provide<T>(string path, Func<T?> make)
        where T : class
    {
        Makers[(path, typeof(T))] = make;
        Found.Remove((path, typeof(T)));
    }

    /// <summary>Whether the resource exists. Nothing is logged if not.</summary>
    public static bool Has<T>(string path)
        where T : class => Look<T>(path) is not null;

    /// <summary>Returns the resource, or null when there is none, which is logged once.</summary>
    public static T? Get<T>(string path)
        where T : class
    {
        var found = Look<T>(path);
        if (found is null && Missed.Add((path, typeof(T)))) Log.Info($"There is no {typeof(T).Name} \"{path}\".");
        return found;
    }

    private static T? Look<T>(string path)
        where T : class
    {
        var key = (path, typeof(T));
        if (Found.TryGetValue(key, out var known)) return (T?)known;
        T? found = null;
        try
        {
            found = Read<T>(path) ?? (T?)Makers.GetValueOrDefault(key)?.Invoke();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        Found[key] = found;
        return found;
    }

    private static T? Read<T>(string path)
        where T : class
    {
        if (typeof(T) == typeof(string)) return FindFile(path, ".txt", ".json") is { } text ? (T)(object)File.ReadAllText(text) : null;
        if (typeof(T) != typeof(Texture) || FindFile(path, ".png", ".jpg") is not { } picture) return null;
        using var stream = File.OpenRead(picture);
        return (T)(object)ImageFile.Load(stream, path);
    }

    /// <summary>Returns the resource's file with the first of the endings that exists; null when there is none.</summary>
    private static string? FindFile(string path, params ReadOnlySpan<string> endings)
    {
        foreach (var ending in endings)
        {
            var file = Path.Combine(Folder, path + ending);
            if (File.Exists(file)) return file;
        }
        return null;
    }
}
