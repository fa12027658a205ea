using System.Diagnostics;
using System.IO.Compression;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Keeps on the disk what takes long to make, such as meshes, textures and sounds, so that later starts only read it. Whatever is wrong
/// with a file or the disk, things are made as if there were no cache.
/// </summary>
public sealed class DiskCache(string folder)
{
    /// <summary>Bytes that a start leaves of earlier ones, that it adds at most, and that stay free on the disk.</summary>
    private const long OldBytes = 500_000_000, NewBytes = 300_000_000, SpareBytes = 1_000_000_000;

    /// <summary>Ending of the files' names, by which they are told from others that may lie in the folder.</summary>
    private const string Ending = ".made";

    /// <summary>Days after which an unused file is deleted.</summary>
    private const int MostDays = 30;

    private readonly Lock disk = new(), order = new();

    /// <summary>Bytes that may still be written, once that is known.</summary>
    private long? room;

    /// <summary>
    /// Time for which the game still waits for the disk. Each thing that needn't be made adds half of what all processors would need to
    /// make it.
    /// </summary>
    private TimeSpan patience = TimeSpan.FromSeconds(.4);

    internal static DiskCache Shared { get; set; } = new(Platform.Current.CacheFolder);

    /// <summary>
    /// Ends when all files are written. They are written one after the other in the background, so that no start waits for the disk.
    /// </summary>
    internal Task Writing { get; private set; } = Task.CompletedTask;

    private bool IsSlow => patience < TimeSpan.Zero;

    /// <summary>Returns what a function makes. The function is called only if no earlier start has kept its result.</summary>
    /// <param name="make">
    /// Must depend on nothing but its own code and what it captures, by which things are told apart. They consist of numbers, texts,
    /// arrays, lists, tables, and objects with such fields.
    /// </param>
    /// <param name="compress">Pays for all but noisy things such as sounds.</param>
    public static T Get<T>(Func<T> make, bool compress = true) where T : notnull =>
        (T)Shared.Find(make, typeof(T), () => make(), compress);

    /// <summary>Returns what a function makes that depends on nothing but its own code and some parameters, whatever else it captures.</summary>
    public static T Get<T>(object parameters, Func<T> make) where T : notnull =>
        (T)Shared.Find((make.Method, parameters), typeof(T), () => make(), compress: true);

    /// <param name="key">Everything that tells the thing apart from others.</param>
    internal object Find(object key, Type type, Func<object> make, bool compress)
    {
        MemoryStream description = new();
        new ObjectWriter(description, describes: true).Write((key, $"{type} {compress}"), typeof((object, string)));
        var start = description.ToArray();
        var file = Path.Combine(folder, $"{Hash(start):x16}{Ending}");
        object? kept = null;
        Try(() => kept = Read(file, start, type, compress));
        if (kept is not null) return kept;

        var began = Stopwatch.GetTimestamp();
        var made = make();
        var effort = (uint)Stopwatch.GetElapsedTime(began).TotalMicroseconds;
        if (IsSlow) return made;
        Try(() =>
        {
            // Once the caller has the thing, it may change it at any time.
            MemoryStream content = new();
            new ObjectWriter(content).Write(made, type);
            Later(() => Write(file, [.. BitConverter.GetBytes(effort), .. start], content, compress));
        });
        return made;
    }

    /// <summary>Returns the FNV-1a hash, which is the same in every process.</summary>
    internal static ulong Hash(ReadOnlySpan<byte> bytes)
    {
        var hash = 14695981039346656037;
        foreach (var one in bytes) hash = (hash ^ one) * 1099511628211;
        return hash;
    }

    /// <summary>Does something that the game can do without.</summary>
    private static void Try(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            // Any disk may fail, and Windows doesn't tell how much is free in a network folder. Everything else is a mistake in the program.
            if (error is not (IOException or UnauthorizedAccessException or ArgumentException)) Log.Exception(error);
        }
    }

    private void Later(Action action)
    {
        lock (order) Writing = Writing.ContinueWith(_ => Try(action), TaskScheduler.Default);
    }

    private object? Read(string file, byte[] start, Type type, bool compressed)
    {
        if (IsSlow || !File.Exists(file)) return null;
        using var stream = File.OpenRead(file);
        if (!IsWhole(stream)) return null;
        // Things with the same hash take each other's place.
        var found = new byte[start.Length];
        stream.Position = sizeof(uint);
        stream.ReadAtLeast(found, found.Length, throwOnEndOfStream: false);
        if (!found.AsSpan().SequenceEqual(start)) return null;
        // Once a day is enough to know which files are still used.
        if (File.GetLastWriteTimeUtc(stream.SafeFileHandle) < DateTime.UtcNow.AddDays(-1))
            Later(() => File.SetLastWriteTimeUtc(file, DateTime.UtcNow));
        using Stream content = compressed ? new ZLibStream(stream, CompressionMode.Decompress) : stream;
        return new ObjectReader(content).Read(type);
    }

    /// <summary>Whether a file is neither cut nor spoilt. Gives up once the disk has taken longer than making things anew.</summary>
    private bool IsWhole(FileStream file)
    {
        // On a slow disk only one thread waits.
        lock (disk)
        {
            if (IsSlow) return false;
            var began = Stopwatch.GetTimestamp();
            try
            {
                Span<byte> effort = stackalloc byte[sizeof(uint)];
                file.ReadExactly(effort);
                patience += TimeSpan.FromMicroseconds(BitConverter.ToUInt32(effort)) / (2 * Environment.ProcessorCount);
                file.Position = 0;
                // With its checksum at the end, the sum of a whole file is 0.
                return Checksum(file, () => Stopwatch.GetElapsedTime(began) < patience) == 0;
            }
            finally
            {
                patience -= Stopwatch.GetElapsedTime(began);
            }
        }
    }

    private void Write(string file, byte[] start, MemoryStream content, bool compress)
    {
        if (room is null)
        {
            // Stays so if the folder can't be used.
            room = 0;
            room = MakeRoom();
        }
        if (room <= 0) return;
        // A file gets its name once it is whole, since another game may read it at any time.
        var part = $"{file}.{Path.GetRandomFileName()}";
        try
        {
            using (var stream = File.Create(part))
            {
                stream.Write(start);
                using (var packed = compress ? new ZLibStream(stream, CompressionLevel.Fastest, leaveOpen: true) : null)
                    content.WriteTo(packed ?? (Stream)stream);
                stream.Position = 0;
                stream.Write(BitConverter.GetBytes(Checksum(stream)));
                room -= stream.Length;
            }
            File.Move(part, file, overwrite: true);
        }
        catch
        {
            File.Delete(part);
            throw;
        }
    }

    /// <summary>
    /// Deletes files that haven't been used for weeks, and if the rest takes too much, those of it that were used longest ago. Returns the
    /// bytes that may be written.
    /// </summary>
    private long MakeRoom()
    {
        var left = OldBytes;
        foreach (var file in Directory.CreateDirectory(folder).GetFiles($"*{Ending}*").OrderByDescending(static file => file.LastWriteTimeUtc))
            if ((left -= file.Length) < 0 || file.LastWriteTimeUtc < DateTime.UtcNow.AddDays(-MostDays)) Try(file.Delete);
        return Math.Min(NewBytes, new DriveInfo(folder).AvailableFreeSpace - SpareBytes);
    }

    /// <summary>Returns the CRC-32C of the rest of a stream.</summary>
    private static uint Checksum(Stream bytes, Func<bool>? goesOn = null)
    {
        Span<byte> part = stackalloc byte[1 << 15];
        var sum = uint.MaxValue;
        for (int count; (count = bytes.ReadAtLeast(part, part.Length, throwOnEndOfStream: false)) > 0;)
        {
            foreach (var eight in MemoryMarshal.Cast<byte, ulong>(part[..count])) sum = BitOperations.Crc32C(sum, eight);
            foreach (var one in part[(count & ~7)..count]) sum = BitOperations.Crc32C(sum, one);
            if (goesOn?.Invoke() == false) break;
        }
        return sum;
    }
}
