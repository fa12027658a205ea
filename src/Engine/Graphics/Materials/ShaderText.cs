using System.Reflection;
using System.Text;

namespace Engine.Graphics;

/// <summary>Reads shader sources that are embedded in assemblies, below "Shaders/".</summary>
public static class ShaderText
{
    public const string Folder = "Shaders/";

    /// <summary>Returns a source from the first assembly that has it, with all that it takes in by "#include".</summary>
    public static string Read(string file, params Assembly[] from)
    {
        using var stream = from.Select(each => each.GetManifestResourceStream(Folder + file)).FirstOrDefault(static found => found is not null)
            ?? throw new FileNotFoundException($"There is no shader text \"{file}\".");
        using StreamReader lines = new(stream);
        StringBuilder text = new();
        while (lines.ReadLine() is { } line)
            text.Append(line.StartsWith("#include ", StringComparison.Ordinal) ? Read(line[9..].Trim(), from) : line).Append('\n');
        return text.ToString();
    }
}
