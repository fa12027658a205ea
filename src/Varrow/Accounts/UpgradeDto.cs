namespace Varrow.Accounts;

/// <summary>What has a level, and which. The fields are named as the service names them.</summary>
public sealed class UpgradeDto
{
    public string key = "";
    public int level;
}
