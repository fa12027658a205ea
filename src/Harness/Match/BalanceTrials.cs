using Battlefield.Battles;

namespace Harness.Match;

/// <summary>
/// Writes the trials that <c>tools/balance</c> plays, one in each line: the village, the points to spend on upgrades, and the bot.
/// </summary>
public static class BalanceTrials
{
    public static void Write(TextWriter output)
    {
        var points = 0;
        foreach (var village in BattleTable.All.Where(static battle => battle.Chapter is not null))
        {
            var earned = village.InheritPermanentUpgrades ? points : 0;
            if (earned > 0) Tell(village, 0, HarnessBotKind.Commander);
            Tell(village, earned, HarnessBotKind.Commander);
            Tell(village, earned, HarnessBotKind.Newcomer);
            Tell(village, earned, HarnessBotKind.Conqueror);
            points += (int)(village.PointsPerWaveMultiplier * village.Camps.Sum(static camp => camp.Spawner.Waves[^1].Index));
        }

        void Tell(BattleTable village, int earned, HarnessBotKind bot) => output.WriteLine($"{village.Scene}:{earned}:{bot}");
    }
}
