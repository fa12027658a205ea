using System.Text.Json.Nodes;

namespace Harness.Accounts;

public sealed record ServiceAnswer(int Status, string Body = "")
{
    internal static ServiceAnswer Done { get; } = new(204);

    internal static ServiceAnswer Unauthorized { get; } = Refused(401, "Your session is not valid.");

    internal static ServiceAnswer Of(JsonNode body) => new(200, body.ToJsonString());

    internal static ServiceAnswer Refused(int status, string why) => new(status, new JsonObject { ["message"] = why }.ToJsonString());
}
