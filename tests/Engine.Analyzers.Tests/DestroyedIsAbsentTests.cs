using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Engine.Analyzers.Tests;

public sealed class DestroyedIsAbsentTests
{
    private static readonly ImmutableArray<MetadataReference> References =
    [
        .. ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Select(static path => MetadataReference.CreateFromFile(path)),
    ];

    [Theory]
    [InlineData("_ = hero?.Name;")]
    [InlineData("_ = hero ?? other;")]
    [InlineData("hero ??= other;")]
    [InlineData("_ = hero is null;")]
    [InlineData("_ = hero is not null;")]
    [InlineData("_ = hero is { } there;")]
    [InlineData("_ = hero is { Name: \"Lecha\" };")]
    [InlineData("_ = hero is Component there;")]
    [InlineData("_ = hero switch { null => 0, _ => 1 };")]
    [InlineData("switch (hero) { case null: break; }")]
    [InlineData("_ = (hero, 1) is (null, 1);")]
    [InlineData("_ = band is { Leader: null };")]
    [InlineData("_ = foe == null;")]
    [InlineData("_ = null != foe;")]
    [InlineData("_ = foe is null;")]
    [InlineData("_ = foe?.Rank;")]
    [InlineData("static bool Missing<T>(T thing) where T : class => thing == null;")]
    [InlineData("static bool Missing<T>(T? thing) where T : Component => thing is null;")]
    [InlineData("var found = hero.OrNull(); found = other; _ = found?.Name;")]
    public void A_null_test_that_misses_destroyed_components_is_an_error(string code) => Assert.Equal(["ORV001"], Judge(code));

    [Theory]
    [InlineData("_ = hero == null || hero != null;")]
    [InlineData("_ = hero.OrNull()?.Name ?? \"nobody\";")]
    [InlineData("_ = foe.OrNull() is { Rank: 3 };")]
    [InlineData("var found = hero.OrNull(); _ = found?.Name; _ = found is null;")]
    [InlineData("_ = hero.OrNull()?.Get<Hero>()?.Name;")]
    [InlineData("_ = hero is Champion { Fame: > 3 } or not Champion;")]
    [InlineData("_ = hero switch { Champion champion => champion.Fame, _ => 0 };")]
    [InlineData("_ = band?.Leader == null; _ = band is null;")]
    [InlineData("_ = plain == null; _ = plain?.Size; _ = shelf == null; _ = text is null;")]
    [InlineData("static bool Missing<T>(T? thing) where T : struct => thing == null;")]
    [InlineData("static bool Missing<T>(T thing) where T : Band => thing == null;")]
    public void Correct_null_tests_of_components_are_not_reported(string code) => Assert.Empty(Judge(code));

    private static string[] Judge(string code)
    {
        var source = $$"""
            #nullable enable
            using Engine;
            interface IFoe { int Rank { get; } }
            interface IPlain { int Size { get; } }
            class Hero : Component, IFoe, System.IDisposable { public int Rank => 1; public void Dispose() { } }
            class Champion : Hero { public int Fame; }
            class Band { public Hero? Leader; }
            static class Test
            {
                static void Run(Hero? hero, Hero other, IFoe? foe, IPlain? plain, Band? band, System.IDisposable? shelf, string? text)
                {
                    {{code}}
                }
            }
            """;
        var compilation = CSharpCompilation.Create(
            "Game", [CSharpSyntaxTree.ParseText(source)], References, new(OutputKind.DynamicallyLinkedLibrary));
        Assert.Empty(compilation.GetDiagnostics().Where(static found => found.Severity == DiagnosticSeverity.Error));
        var found = compilation.WithAnalyzers([new DestroyedIsAbsent()]).GetAnalyzerDiagnosticsAsync().GetAwaiter().GetResult();
        return [.. found.Select(static error => error.Id)];
    }
}
