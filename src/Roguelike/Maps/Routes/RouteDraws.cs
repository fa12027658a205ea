namespace Roguelike.Maps;

/// <summary>Random numbers for the routes to great bosses. The state must never be zero.</summary>
internal struct RouteDraws(uint state)
{
    public uint Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        return state ^= state << 5;
    }
}
