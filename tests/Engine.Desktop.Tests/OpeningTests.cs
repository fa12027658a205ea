using System.Runtime.InteropServices;

namespace Engine.Desktop.Tests;

public class OpeningTests
{
    /// <summary>In a folder where no program may run, players were only told that their system was too old, though it wasn't.</summary>
    [Fact]
    public void Players_read_why_the_system_refuses_the_window_library()
    {
        if (!OperatingSystem.IsLinux()) return;
        var library = Path.GetTempFileName();
        var refusal = Assert.Throws<DllNotFoundException>(() => NativeLibrary.Load(library));
        Assert.Contains($" can't be loaded: {library}: ", DesktopWindow.Explain(refusal));
        Assert.Contains(" can't be loaded. ", DesktopWindow.Explain(new()));
        File.Delete(library);
    }
}
