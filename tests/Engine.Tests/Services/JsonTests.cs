using System.Numerics;
using System.Text.Json;

namespace Engine.Tests.Services;

public sealed class JsonTests
{
    [Fact]
    public void A_record_is_written_in_its_order_and_never_with_a_null()
    {
        Village village = new() { Name = null!, Houses = null!, Mill = null!, Place = new(1, 2, 3.5f) };
        Assert.Equal(
            """{"name":"","level":3,"houses":[],"wells":[7,8],"mill":{"wheels":2,"owner":"Albi"},"place":{"x":1,"y":2,"z":3.5}}""",
            Json.Write(village));
    }

    [Fact]
    public void JSON_text_overrides_the_default_values_of_a_record()
    {
        var village = Json.Read<Village>(
            """{"level":9,"strangers":[1,{"a":2}],"name":null,"houses":["tower"],"wells":[1],"mill":{"wheels":4},"neighbours":["east"]}""")!;
        Assert.Equal(("Nashkha", 9), (village.Name, village.Level));
        Assert.Equal(["tower"], village.Houses);
        Assert.Equal([1], village.Wells);
        Assert.Equal((4, "Lecha"), (village.Mill.Wheels, village.Mill.Owner));
    }

    [Fact]
    public void A_record_that_is_null_by_default_is_created_from_the_JSON_text()
    {
        Assert.Equal((4, "Albi"), (Json.Read<Yard>("""{"mill":{"wheels":4}}""")!.Mill!.Wheels, Json.Read<Yard>("""{"mill":{}}""")!.Mill!.Owner));
        Assert.Null(Json.Read<Yard>("""{"mill":null}""")!.Mill);
        Assert.Null(Json.Read<Yard>("{}")!.Mill);
    }

    [Fact]
    public void Malformed_texts_throw_while_null_is_no_record_and_a_bare_list_fills_the_items()
    {
        Assert.ThrowsAny<JsonException>(() => Json.Read<Village>("{\"name\":"));
        Assert.ThrowsAny<JsonException>(() => Json.Read<Village>("{\"level\":\"high\"}"));
        Assert.Null(Json.Read<Village>(" null "));
        Assert.Equal([4, 5], Json.Read<Herd>(" [4,5]")!.Items);
        Assert.Equal([4, 5], Json.Read<List<int>>("[4,5]")!);
    }

    private sealed class Village
    {
        public string Name = "Nashkha";

        public int Level = 3;

        public List<string> Houses = ["saklya"];

        public int[] Wells = [7, 8];

        public Mill Mill = new() { Owner = "Lecha" };

        public Vector3 Place;

        public int Rank => Level * 10;
    }

    private sealed class Mill
    {
        public int Wheels = 2;

        public string Owner = "Albi";
    }

    private sealed class Yard
    {
        public Mill? Mill { get; set; }
    }

    private sealed class Herd
    {
        public List<int> Items { get; } = [];
    }
}
