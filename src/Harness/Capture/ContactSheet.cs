namespace Harness.Capture;

/// <summary>Lays pictures of one size side by side into one. If there are too many, it keeps some of them, at equal intervals.</summary>
internal sealed class ContactSheet(int wide, int high, int columns, int most = int.MaxValue)
{
    private readonly List<Texture> pictures = [];
    /// <summary>Number of pictures that were offered. Of these, one in <see cref="keepEvery"/> is kept.</summary>
    private int offeredCount, keepEvery = 1;

    /// <summary>Takes over a picture and shrinks it if it is too large. The picture is freed when the sheet is saved.</summary>
    public void Add(Texture picture)
    {
        if (offeredCount++ % keepEvery != 0)
        {
            picture.Dispose();
            return;
        }
        pictures.Add(picture.Width > wide ? Shrunk(picture, picture.Width / wide) : picture);
        if (pictures.Count <= most) return;
        keepEvery *= 2;
        for (var i = pictures.Count - 1; i > 0; i--)
        {
            if (i % 2 == 0) continue;
            pictures[i].Dispose();
            pictures.RemoveAt(i);
        }
    }

    /// <summary>Saves the sheet and empties it. Without any picture there is no file.</summary>
    public void Save(string path)
    {
        if (pictures.Count == 0) return;
        var rows = (pictures.Count + columns - 1) / columns;
        using Texture sheet = new(Math.Min(pictures.Count, columns) * wide, rows * high, name: "Sheet");
        for (var i = 0; i < pictures.Count; i++)
        {
            var (row, column) = Math.DivRem(i, columns);
            for (var line = 0; line < high; line++)
                pictures[i].Pixels.AsSpan(line * wide * 4, wide * 4)
                    .CopyTo(sheet.Pixels.AsSpan((((rows - 1 - row) * high + line) * sheet.Width + column * wide) * 4));
            pictures[i].Dispose();
        }
        pictures.Clear();
        (offeredCount, keepEvery) = (0, 1);
        ImageFile.Save(sheet, path);
    }

    /// <summary>Shrinks a picture by this factor, so that each pixel is the mean of a square.</summary>
    private Texture Shrunk(Texture picture, int factor)
    {
        Texture small = new(wide, high, name: picture.Name);
        for (var i = 0; i < small.Pixels.Length; i++)
        {
            var (pixel, channel) = Math.DivRem(i, 4);
            var (row, column) = Math.DivRem(pixel, wide);
            var sum = 0;
            for (var subPixel = 0; subPixel < factor * factor; subPixel++)
                sum += picture.Pixels[((row * factor + subPixel / factor) * picture.Width + column * factor + subPixel % factor) * 4 + channel];
            small.Pixels[i] = (byte)(sum / (factor * factor));
        }
        picture.Dispose();
        return small;
    }
}
