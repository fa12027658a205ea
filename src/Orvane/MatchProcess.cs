using Application.Game.Lobby;
using Application.Match.Worker;
using Battlefield.Casting;
using Battlefield.Net;
using Engine;

namespace Orvane;

/// <summary>Runs the program as a server for other people's matches, which nobody sits before.</summary>
internal static class MatchProcess
{
    private const int Misused = 1;

    /// <summary>Whoever wants to play names a game first, or nothing at all.</summary>
    public static bool IsAsked(string[] arguments) => arguments is [['-', ..], ..] && WorkerOptions.IsAskedFor(arguments);

    public static int Run(string[] arguments)
    {
        try
        {
            // All options are read before anything starts.
            var options = WorkerOptions.Parse(arguments);
            if (Platform.Current.HasGraphics) throw new ArgumentException("Nobody looks at a server: it also needs -batchmode -nographics.");
            BattleScenes.Register();
            BattleScenes.Prepare(PvPArenaCatalog.Duel);
            Game.Lasting.Add("Matches").Add<MatchServer>().Options = options;
            return Undrawn.Run();
        }
        catch (ArgumentException fault)
        {
            Console.Error.WriteLine(fault.Message);
            return Misused;
        }
    }
}
