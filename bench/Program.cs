using Bench;

// Runs the measurements that are named on the command line: dotnet run -c Release --project bench -- NAME. Each prints one line a
// figure.
(string Name, Action Run)[] all =
[
    ("objects", ObjectBench.Run),
    ("scene", SceneBench.Run),
    ("posing", PosingBench.Run),
    ("start", StartBench.Run),
    ("valley", ValleyBench.Run),
    ("feel", FeelBench.Run),
    ("fight", FightBench.Run),
    ("battle", BattleBench.Run),
    ("range", RangeBench.Run),
    ("animation", AnimationBench.Run),
    ("casts", CastBench.Run),
    ("walkers", WalkerBench.Run),
    ("particles", ParticleBench.Run),
];

var chosen = all.Where(bench => args.Contains(bench.Name)).ToArray();
if (chosen.Length == 0)
{
    Console.Error.WriteLine($"Name one or more measurements: {string.Join(", ", all.Select(bench => bench.Name))}.");
    return 1;
}
foreach (var (name, run) in chosen)
{
    Console.WriteLine(name);
    run();
}
return 0;
