namespace Harness.Capture;

/// <summary>Pictures of one size that are laid side by side into one.</summary>
internal sealed class Sheet(int wide, int high, int columns)
{
    private readonly List<Texture> pictures = [];

    /// <summary>Takes a picture over and frees it when the sheet is saved.</summary>
    public void Add(Texture picture) => pictures.Add(picture);

    /// <summary>Begins anew afterwards. Without any picture there is no file.</summary>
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
        ImageFile.Save(whole, path);
    }
}
