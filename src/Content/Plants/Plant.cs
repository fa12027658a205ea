namespace Content.Plants;

public enum Plant { Birch, Pine, Fir, Rowan, Oak, Juniper, Fern, Shrub, Tuft, Flower }
