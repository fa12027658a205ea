using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Desktop.Tests;

public class WarmingTests
{
    /// <summary>A shader that is compiled in the middle of play shows as a hitch.</summary>
    [Fact]
    public void Announced_shaders_are_compiled_in_advance_and_missing_ones_are_reported()
    {
        const string source = "#pragma name Test/Later\n#pragma keywords RED BLUE\n"
            + "#ifdef VERTEX\nvoid main() { gl_Position = toScreen * vec4(inWorld(place), 1); }\n#else\nvoid main() { pixel = vec4(1); }\n#endif\n";
        Studio.Clear(new(0, 1, -5), default);
        Shader shader = new(source);
        Shader.DeferredVariants = ["Test/Later: RED"];
        List<string> late = [];
        Shader.Compiled += late.Add;
        for (var frame = 0; frame < 80; frame++) Studio.Window.Step();
        Draw("RED");
        Draw("BLUE");
        Shader.Compiled -= late.Add;
        Shader.DeferredVariants = [];
        Assert.Equal(["Test/Later: BLUE"], late);

        void Draw(string keyword)
        {
            Studio.Put(Primitives.Cube, default, Colour.White, shader.Name).Material!.SetKeyword(keyword, true);
            for (var frame = 0; frame < 3; frame++) Studio.Window.Step();
        }
    }
}
