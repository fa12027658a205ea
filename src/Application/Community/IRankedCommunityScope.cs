namespace Application.Community;

public interface IRankedCommunityScope
{
    RankedCommunityService Community { get; }
}
