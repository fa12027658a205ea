using Engine.Numerics;

namespace Harness.Soak;

/// <summary>Something that restless players do in the middle of a game.</summary>
/// <param name="Name">Text for the log.</param>
/// <param name="IsPossible">Whether a player could do it now.</param>
/// <param name="Play">Does it, and brings the game back to where the bot can go on.</param>
internal sealed record Disturbance(string Name, Func<bool> IsPossible, Func<Dice, IEnumerator<Wait>> Play);
