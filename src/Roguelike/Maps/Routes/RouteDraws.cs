namespace Roguelike.Maps;

/// <summary>The stream of chance behind the bosses' routes. The state must never be zero.</summary>
internal struct RouteDraws(uint state)
{
    public uint Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        return state ^= state << 5;
    }
}
