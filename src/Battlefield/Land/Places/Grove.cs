namespace Battlefield.Land.Places;

/// <summary>Trees and bushes that grow together.</summary>
/// <param name="Trees">Kinds of trees; one that is named twice grows twice as often.</param>
/// <param name="Density">How close the trees stand deep in a wood, up to 1.</param>
/// <param name="Lowest">The lowest level on which they grow.</param>
/// <param name="Undergrowth">Bushes that grow beneath the trees and on open land near by.</param>
public sealed record Grove(string[] Trees, float Density, int Lowest, int Highest, string[] Undergrowth);
