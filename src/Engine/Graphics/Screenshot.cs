namespace Engine.Graphics;

/// <summary>Takes pictures of the whole screen, interface included.</summary>
public static class Screenshot
{
    private static readonly List<string> Pending = [];

    /// <summary>Returns the picture on the screen, which is complete only at the end of a frame; null without graphics.</summary>
    public static Texture? Take()
    {
        if (Device.Current is not { } device) return null;
        Texture picture = new(Screen.Width, Screen.Height, name: "Screenshot");
        device.Read(null, 0, 0, picture.Width, picture.Height, picture.Pixels);
        return picture;
    }

    /// <summary>Saves the next finished frame as a PNG or JPEG.</summary>
    public static void SaveNext(string path) => Pending.Add(path);

    /// <summary>Saves the pictures that were asked for. Called by the renderer when a frame is finished.</summary>
    internal static void SavePending()
    {
        if (Pending.Count == 0) return;
        string[] paths = [.. Pending];
        // Cleared first, so that a file which can't be written isn't tried again in every frame.
        Pending.Clear();
        foreach (var path in paths) ImageFile.Save(Take()!, path);
    }
}
