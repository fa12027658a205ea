namespace Harness.Capture;

/// <summary>Lays pictures of one size side by side into one.</summary>
internal sealed class ContactSheet(int wide, int high, int columns)
{
    private readonly List<Texture> pictures = [];

    /// <summary>Takes over a picture, which is freed when the sheet is saved.</summary>
    public void Add(Texture picture) => pictures.Add(picture);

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
        ImageFile.Save(sheet, path);
    }
}
