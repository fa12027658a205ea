using Application;
using Battlefield.Network;

namespace Harness.Match.Proofs;

/// <summary>Tests that a match server can be told to run on itself when it starts.</summary>
public static class ServerProofs
{
    private const string Load = "-loadProbe", Resources = "-resourceProbe";

    /// <summary>The tests by their options. If several are given, only the first in this list runs.</summary>
    private static readonly (string Option, Action<SceneObject, LaunchOptions, MatchServer> Begin)[] Known =
    [
        (Load, static (home, told, server) =>
        {
            var proof = home.Add<LoadProof>();
            (proof.Server, proof.Options) = (server, LoadOptions.Parse(told));
        }),
        ("-artilleryProbe", static (home, _, server) => home.Add<ArtilleryProof>().Server = server),
        ("-recoveryProbe", static (home, _, server) => home.Add<RecoveryProof>().Server = server),
        ("-densityProbe", static (home, told, server) =>
        {
            var proof = home.Add<DensityProof>();
            (proof.Server, proof.WarmsUp) = (server, told.Has("-probePrimeRecruitment"));
        }),
        ("-reserveFirstMatch", static (home, _, server) => home.Add<Reservation>().Server = server),
    ];

    public static bool AreRequested(LaunchOptions told) => told.Has(Resources) || Known.Any(proof => told.Has(proof.Option));

    /// <summary>Checks the options of the tests. Must be called before anything starts.</summary>
    /// <exception cref="ArgumentException">An option has a wrong value.</exception>
    public static void Validate(LaunchOptions told)
    {
        if (told.Has(Load)) LoadOptions.Parse(told);
    }

    /// <param name="server">The server to test, or null for a broker, of which only memory and processor time can be measured.</param>
    public static void Begin(LaunchOptions told, MatchServer? server)
    {
        CommandTiming.TryLaunch();
        if (told.Has(Resources)) Game.Lasting.Add("Resources").Add<ResourceProbe>();
        if (server != null) Known.FirstOrDefault(proof => told.Has(proof.Option)).Begin?.Invoke(Game.Lasting.Add("Proof"), told, server);
    }
}
