using System.Runtime.InteropServices;

namespace Engine.Desktop.Rendering;

/// <summary>
/// Makes the mipmaps of a picture, each half as wide and half as high as the last. Drivers would make them, too, but a software
/// renderer draws them: it may take such a texture for one that is still being drawn into as long as the game runs, and wait wherever
/// it is read.
/// </summary>
internal static class MipmapBuilder
{
    /// <param name="pixels">Rows of pixels.</param>
    /// <param name="size">Bytes a pixel: 1 or 4.</param>
    public static IEnumerable<(int Width, int Height, byte[] Pixels)> Of(int width, int height, byte[] pixels, int size)
    {
        while (width > 1 || height > 1)
        {
            var (lastWidth, lastHeight) = (width, height);
            (width, height) = (Math.Max(width / 2, 1), Math.Max(height / 2, 1));
            var smaller = new byte[width * height * size];
            for (var row = 0; row < height; row++)
            {
                var low = Row(pixels, row * 2, lastWidth, lastHeight);
                var high = Row(pixels, row * 2 + 1, lastWidth, lastHeight);
                var mean = Row(smaller, row, width, height);
                if (size == 1) Mix(low, high, mean);
                else Mix(Whole(low), Whole(high), Whole(mean));
            }
            yield return (width, height, pixels = smaller);
        }

        Span<byte> Row(byte[] from, int row, int rowWidth, int rowCount) =>
            from.AsSpan(Math.Min(row, rowCount - 1) * rowWidth * size, rowWidth * size);

        static Span<uint> Whole(Span<byte> row) => MemoryMarshal.Cast<byte, uint>(row);
    }

    private static void Mix(ReadOnlySpan<byte> low, ReadOnlySpan<byte> high, Span<byte> mean)
    {
        var step = Math.Min(low.Length - 1, 1);
        for (var i = 0; i < mean.Length; i++)
            mean[i] = (byte)((low[i * 2] + low[i * 2 + step] + high[i * 2] + high[i * 2 + step] + 2) >> 2);
    }

    /// <summary>
    /// Mixes pixels of four bytes, two bytes at a time, so that their sums have room. A half is added to each sum, so that it is rounded.
    /// </summary>
    private static void Mix(ReadOnlySpan<uint> low, ReadOnlySpan<uint> high, Span<uint> mean)
    {
        // Picks every second byte of a pixel.
        const uint Even = 0x00ff00ff;
        // Two, which is half of the four that each sum is divided by, for both bytes.
        const uint Half = 0x00020002;
        var step = Math.Min(low.Length - 1, 1);
        for (var i = 0; i < mean.Length; i++)
        {
            uint a = low[i * 2], b = low[i * 2 + step], c = high[i * 2], d = high[i * 2 + step];
            var even = (a & Even) + (b & Even) + (c & Even) + (d & Even) + Half;
            var odd = (a >> 8 & Even) + (b >> 8 & Even) + (c >> 8 & Even) + (d >> 8 & Even) + Half;
            mean[i] = (even >> 2 & Even) | (odd >> 2 & Even) << 8;
        }
    }
}
