using Engine.Graphics;

namespace Engine.Tests.Services;

public sealed class ResourcesTests : IDisposable
{
    private readonly string before = Resources.Folder;
    private readonly Scratch scratch = new();

    public ResourcesTests() => Resources.Folder = scratch.Folder;

    public void Dispose()
    {
        Resources.Folder = before;
        scratch.Dispose();
    }

    [Fact]
    public void One_path_can_hold_resources_of_several_types_each_made_once()
    {
        var made = 0;
        Resources.Provide("Gore/Cap", () => new Texture(1, 1, name: $"cap {++made}"));
        Resources.Provide("Gore/Cap", static () => "a cap");
        Assert.Same(Resources.Get<Texture>("Gore/Cap"), Resources.Get<Texture>("Gore/Cap"));
        Assert.Equal(1, made);
        Assert.Equal("a cap", Resources.Get<string>("Gore/Cap"));
    }

    [Fact]
    public void A_resource_file_overrides_a_generated_resource()
    {
        Directory.CreateDirectory(scratch.File("Words"));
        File.WriteAllText(scratch.File("Words/Stamp.txt"), "1.4.2");
        Resources.Provide("Words/Stamp", static () => "made");
        Assert.Equal("1.4.2", Resources.Get<string>("Words/Stamp"));
    }

    [Fact]
    public void A_missing_resource_is_null_and_logged_once()
    {
        List<string> told = [];
        void Hear(LogLine line) => told.Add(line.Message);
        Game.Step();
        Log.Written += Hear;
        Assert.False(Resources.Has<string>("Nowhere"));
        Assert.Empty(told);
        Assert.Null(Resources.Get<string>("Nowhere"));
        Assert.Null(Resources.Get<string>("Nowhere"));
        Log.Written -= Hear;
        Assert.Single(told);
    }
}
