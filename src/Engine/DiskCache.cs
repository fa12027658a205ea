using System.IO.Compression;
using System.Numerics;
using System.Reflection;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

/// <summary>
/// Keeps on the disk what takes long to make, such as meshes, textures and sounds, so that later starts of the same program only read
/// it. Whatever is wrong with a file or the disk, things are made as if there were no cache.
/// </summary>
public sealed class DiskCache
{
    /// <summary>Bytes that the cache takes at most, and that it leaves free on the disk.</summary>
    private const long MostBytes = 160_000_000, SpareBytes = 1_000_000_000;

    /// <summary>Beginning of the names of all versions' folders.</summary>
    private const string Prefix = "made-by-";

    private static readonly Lazy<DiskCache> Shared = new(static () => new(Platform.Current.CacheFolder, FindVersion()));

    private readonly string folder;

    /// <summary>Bytes that may still be written.</summary>
    private long room;

    /// <param name="parent">Holds a folder for each version. Those of other versions are deleted.</param>
    internal DiskCache(string parent, string version)
    {
        folder = Path.Combine(parent, $"{Prefix}{Hash(Encoding.UTF8.GetBytes(version)):x16}");
        TryOnDisk(() =>
        {
            // These options take each question mark for exactly one letter, so that nobody else's folder is deleted.
            var others = Directory.Exists(folder) ? []
                : Directory.CreateDirectory(parent).GetDirectories($"{Prefix}????????????????", new EnumerationOptions());
            room = Math.Min(
                MostBytes - Directory.CreateDirectory(folder).EnumerateFiles().Sum(static file => file.Length),
                new DriveInfo(folder).AvailableFreeSpace - SpareBytes);
            foreach (var other in others) Task.Run(() => TryOnDisk(() => other.Delete(recursive: true)));
        });
    }

    /// <summary>Returns what a function makes. The function is called only if no earlier start has kept its result.</summary>
    /// <param name="make">
    /// Must depend on nothing but its own code and what it captures, by which things are told apart. They consist of numbers, texts,
    /// arrays, lists, tables, and objects with such fields.
    /// </param>
    /// <param name="compress">Pays for all but noisy things such as sounds.</param>
    public static T Get<T>(Func<T> make, bool compress = true) where T : notnull =>
        (T)Shared.Value.Find(make, typeof(T), () => make(), compress);

    /// <summary>Returns what a function makes that depends on nothing but its own code and some parameters, whatever else it captures.</summary>
    public static T Get<T>(object parameters, Func<T> make) where T : notnull =>
        (T)Shared.Value.Find((make.Method, parameters), typeof(T), () => make(), compress: true);

    /// <param name="key">Everything that tells the thing apart from others.</param>
    internal object Find(object key, Type type, Func<object> make, bool compress)
    {
        MemoryStream description = new();
        new ObjectWriter(description, describes: true).Write((key, $"{type} {compress}"), typeof((object, string)));
        var start = description.ToArray();
        var file = Path.Combine(folder, $"{Hash(start):x16}");
        object? kept = null;
        TryOnDisk(() => kept = Read(file, start, type, compress));
        if (kept is not null) return kept;

        var made = make();
        if (Interlocked.Read(ref room) <= 0) return made;
        if (!Game.IsMainThread) Write(file, start, compress, to => new ObjectWriter(to).Write(made, type));
        else
        {
            // Once the main thread has the thing, it may change it at any time.
            MemoryStream content = new();
            new ObjectWriter(content).Write(made, type);
            Task.Run(() => Write(file, start, compress, content.WriteTo));
        }
        return made;
    }

    private static object? Read(string file, byte[] start, Type type, bool compressed)
    {
        if (!File.Exists(file)) return null;
        using var stream = File.OpenRead(file);
        // The file may be cut or spoilt. With its checksum at the end, the sum of a whole one is 0.
        if (Checksum(stream) != 0) return null;
        stream.Position = 0;
        // Things with the same hash take each other's place.
        var found = new byte[start.Length];
        stream.ReadAtLeast(found, found.Length, throwOnEndOfStream: false);
        if (!found.AsSpan().SequenceEqual(start)) return null;
        using Stream content = compressed ? new ZLibStream(stream, CompressionMode.Decompress) : stream;
        return new ObjectReader(content).Read(type);
    }

    private void Write(string file, byte[] start, bool compress, Action<Stream> writeContent)
    {
        // A file gets its name once it is whole, since another game may read it at any time.
        var part = $"{file}.{Environment.ProcessId}";
        var isKept = TryOnDisk(() =>
        {
            using (var stream = File.Create(part))
            {
                stream.Write(start);
                using (var packed = compress ? new ZLibStream(stream, CompressionLevel.Fastest, leaveOpen: true) : null)
                    writeContent(packed ?? (Stream)stream);
                stream.Position = 0;
                stream.Write(BitConverter.GetBytes(Checksum(stream)));
                Interlocked.Add(ref room, -stream.Length);
            }
            File.Move(part, file, overwrite: true);
        });
        if (!isKept) TryOnDisk(() => File.Delete(part));
    }

    /// <summary>Does something that the game can do without if the disk fails.</summary>
    private static bool TryOnDisk(Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or InvalidDataException)
        {
            return false;
        }
    }

    /// <summary>Returns a text that differs between any two versions of the program, its libraries and .NET.</summary>
    private static string FindVersion()
    {
        List<AssemblyName> names = [];
        StringBuilder versions = new($"{Environment.Version}");
        // The program's own file makes nothing, and differs between two ways to build the same version.
        AddUsed(Assembly.GetEntryAssembly()!);
        for (var i = 0; i < names.Count; i++)
        {
            // What can't be loaded can't be called either.
            Assembly? assembly = null;
            if (!TryOnDisk(() => assembly = Assembly.Load(names[i]))) continue;
            versions.Append(assembly!.ManifestModule.ModuleVersionId);
            AddUsed(assembly);
        }
        return versions.ToString();

        void AddUsed(Assembly user) => names.AddRange(user.GetReferencedAssemblies().Where(used =>
            !used.Name!.StartsWith("System.", StringComparison.Ordinal) && names.TrueForAll(name => name.Name != used.Name)));
    }

    /// <summary>Returns the FNV-1a hash, which is the same in every process.</summary>
    private static ulong Hash(ReadOnlySpan<byte> bytes)
    {
        var hash = 14695981039346656037;
        foreach (var one in bytes) hash = (hash ^ one) * 1099511628211;
        return hash;
    }

    /// <summary>Returns the CRC-32C of the rest of a stream.</summary>
    private static uint Checksum(Stream bytes)
    {
        Span<byte> part = stackalloc byte[1 << 15];
        var sum = uint.MaxValue;
        for (int count; (count = bytes.ReadAtLeast(part, part.Length, throwOnEndOfStream: false)) > 0;)
        {
            foreach (var eight in MemoryMarshal.Cast<byte, ulong>(part[..count])) sum = BitOperations.Crc32C(sum, eight);
            foreach (var one in part[(count & ~7)..count]) sum = BitOperations.Crc32C(sum, one);
        }
        return sum;
    }
}
