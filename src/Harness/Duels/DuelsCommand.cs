using Battlefield.Scenes;

namespace Harness.Duels;

/// <summary>
/// Plays matches between villages without a picture, each village led by a <see cref="Plan"/>, and prints how they went. The script
/// tools/duels explains the arguments.
/// </summary>
public static class DuelsCommand
{
    private const float Frame = 1 / 30f;
    private const int Misused = 64;

    public static int Run(string[] arguments)
    {
        // The game prints every wall and every purchase, which would hide the results. Errors have a stream of their own.
        var output = Console.Out;
        Console.SetOut(TextWriter.Null);
        BattleScenes.Register();
        Clock.FixedFrameSeconds = Frame;
        try
        {
            switch (arguments)
            {
                case ["tell", var arena, var seed, .. var plans]:
                    output.WriteLine(Duel.Play(arena, Known(plans), int.Parse(seed), output));
                    return 0;
                case ["play", var arena, var seeds, var part, var parts, .. var plans]:
                    Play(output, Pairings.Of(arena, Known(plans), int.Parse(seeds))
                        .Where((_, number) => number % int.Parse(parts) == int.Parse(part)), arena);
                    return 0;
                case ["table", .. var files]:
                    Report.Write([.. files.SelectMany(File.ReadLines).Select(Result.Parse)], output);
                    return 0;
            }
        }
        catch (Exception fault) when (fault is FormatException or ArgumentException)
        {
            Console.Error.WriteLine(fault.Message);
            return Misused;
        }
        Console.Error.WriteLine("Run tools/duels without arguments to see how to use it.");
        return Misused;
    }

    private static void Play(TextWriter output, IEnumerable<(string[] Plans, int Seed)> matches, string arena)
    {
        foreach (var (plans, seed) in matches)
        {
            output.WriteLine(Duel.Play(arena, plans, seed));
            output.Flush();
        }
    }

    private static string[] Known(string[] plans)
    {
        foreach (var plan in plans) _ = Plan.Of(plan);
        return plans;
    }
}
