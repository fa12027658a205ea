using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Tells versions of compiled code apart.</summary>
internal static class CodeVersion
{
    private static readonly ConcurrentDictionary<Assembly, string> Known = new();

    /// <summary>Returns a text that differs between any two versions of a library or of the libraries that it uses.</summary>
    public static string Of(Assembly library) => Known.GetOrAdd(library, static library =>
    {
        List<Assembly> all = [library];
        HashSet<string> names = [];
        for (var i = 0; i < all.Count; i++)
            foreach (var used in all[i].GetReferencedAssemblies())
                if (!used.Name!.StartsWith("System.", StringComparison.Ordinal) && names.Add(used.Name))
                    try
                    {
                        all.Add(Assembly.Load(used));
                    }
                    catch (IOException) { }   // What can't be loaded can't be called either.
        return $"{DiskCache.Hash([.. all.SelectMany(static one => one.ManifestModule.ModuleVersionId.ToByteArray())]):x16}";
    });
}
