using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>Reads and writes pictures as PNG and JPEG files.</summary>
public static class ImageFile
{
    /// <summary>Writes a JPEG when the file's name ends so, else a PNG.</summary>
    public static void Save(Texture picture, string path, int quality = 92)
    {
        var jpeg = Path.GetExtension(path).ToLowerInvariant() is ".jpg" or ".jpeg";
        File.WriteAllBytes(path, jpeg ? ToJpeg(picture, quality) : ToPng(picture));
    }

    public static byte[] ToPng(Texture picture) => Encode(picture, SKEncodedImageFormat.Png, 100);

    public static byte[] ToJpeg(Texture picture, int quality = 92) => Encode(picture, SKEncodedImageFormat.Jpeg, quality);

    /// <summary>Reads a picture in any format that the image library knows.</summary>
    public static Texture Load(Stream file, string name = "")
    {
        using var read = SKBitmap.Decode(file) ?? throw new InvalidDataException($"\"{name}\" is no picture.");
        using SKBitmap plain = new(new SKImageInfo(read.Width, read.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        if (!read.CopyTo(plain, SKColorType.Rgba8888))
            throw new InvalidDataException($"The colours of \"{name}\" can't be read.");
        return new(plain.Width, plain.Height, Flipped(plain.GetPixelSpan(), plain.Width * 4), name: name);
    }

    /// <summary>Returns a copy of a picture that is this many pixels wide and has the same shape.</summary>
    public static Texture Resized(Texture picture, int width)
    {
        Texture resized = new(width, (int)MathF.Round((float)width * picture.Height / picture.Width), name: picture.Name);
        using var read = SKImage.FromPixelCopy(Plain(picture), picture.Pixels);
        using SKBitmap scaled = new(Plain(resized));
        using var pixels = scaled.PeekPixels();
        read.ScalePixels(pixels, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        scaled.GetPixelSpan().CopyTo(resized.Pixels);
        return resized;

        static SKImageInfo Plain(Texture picture) => new(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
    }

    private static byte[] Encode(Texture picture, SKEncodedImageFormat format, int quality)
    {
        if (picture.Pixels.Length == 0)
            throw new InvalidOperationException($"The pixels of \"{picture.Name}\" are gone or never were here.");
        var grey = picture.Format == TextureFormat.Grey;
        var rows = Flipped(picture.Pixels, picture.Width * (grey ? 1 : 4));
        var held = GCHandle.Alloc(rows, GCHandleType.Pinned);
        try
        {
            var (colours, alpha) = grey ? (SKColorType.Gray8, SKAlphaType.Opaque) : (SKColorType.Rgba8888, SKAlphaType.Unpremul);
            SKImageInfo info = new(picture.Width, picture.Height, colours, alpha);
            using SKPixmap pixels = new(info, held.AddrOfPinnedObject());
            using var data = pixels.Encode(format, quality)
                ?? throw new InvalidOperationException($"\"{picture.Name}\" can't be written as {format}.");
            return data.ToArray();
        }
        finally
        {
            held.Free();
        }
    }

    /// <summary>Reverses the rows, since files begin at the top and textures at the bottom.</summary>
    private static byte[] Flipped(ReadOnlySpan<byte> pixels, int row)
    {
        var flipped = new byte[pixels.Length];
        for (var from = 0; from < pixels.Length; from += row)
            pixels.Slice(from, row).CopyTo(flipped.AsSpan(pixels.Length - row - from));
        return flipped;
    }
}
