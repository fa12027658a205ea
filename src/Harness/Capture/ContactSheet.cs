namespace Harness.Capture;

/// <summary>Lays pictures of one size side by side into one. If there are too many, it keeps some of them, at equal intervals.</summary>
internal sealed class ContactSheet(int wide, int high, int columns, int most = int.MaxValue)
{
    private readonly List<Texture> pictures = [];
    private int seen, step = 1;

    /// <summary>Takes over a picture and shrinks it if it is too large. The picture is freed when the sheet is saved.</summary>
    public void Add(Texture picture)
    {
        if (seen++ % step != 0)
        {
            picture.Dispose();
            return;
        }
        pictures.Add(picture.Width > wide ? Shrunk(picture, picture.Width / wide) : picture);
        if (pictures.Count <= most) return;
        step *= 2;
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
        using Texture whole = new(Math.Min(pictures.Count, columns) * wide, rows * high, name: "Sheet");
        for (var i = 0; i < pictures.Count; i++)
        {
            var (row, column) = Math.DivRem(i, columns);
            for (var line = 0; line < high; line++)
                pictures[i].Pixels.AsSpan(line * wide * 4, wide * 4)
                    .CopyTo(whole.Pixels.AsSpan((((rows - 1 - row) * high + line) * whole.Width + column * wide) * 4));
            pictures[i].Dispose();
        }
        pictures.Clear();
        (seen, step) = (0, 1);
        ImageFile.Save(whole, path);
    }

    /// <summary>Shrinks a picture by this factor, so that each pixel is the mean of a square.</summary>
    private Texture Shrunk(Texture picture, int times)
    {
        Texture less = new(wide, high, name: picture.Name);
        for (var i = 0; i < less.Pixels.Length; i++)
        {
            var (pixel, colour) = Math.DivRem(i, 4);
            var (row, column) = Math.DivRem(pixel, wide);
            var sum = 0;
            for (var part = 0; part < times * times; part++)
                sum += picture.Pixels[((row * times + part / times) * picture.Width + column * times + part % times) * 4 + colour];
            less.Pixels[i] = (byte)(sum / (times * times));
        }
        picture.Dispose();
        return less;
    }
}
