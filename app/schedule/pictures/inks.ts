import { useAppTheme } from "../../components";

const LIGHT = {
  line: "#03257E",
  furniture: "#FFFFFF",
  furnitureShade: "#D9E8F3",
  cloth: "#FFFFFF",
  clothShade: "#DCE7F0",
  steel: "#5B5B5B",
  steelShade: "#3D3D3D",
  steam: "#FFFFFF",
  lamp: "#FFCD00",
  bulb: "#FFE9A0",
  wood: "#CAAE7F",
  red: "#E10600",
  green: "#00B74F",
  greenShade: "#057F35",
  blue: "#0163B6",
  blueShade: "#024FA3",
  skin: "#984C2A",
  skinShade: "#803C1D",
  hair: "#2B1710",
};

/** A kitchen after dark: the lamps are on, and nothing white dazzles. */
const DARK: typeof LIGHT = {
  ...LIGHT,
  line: "#C2D6E6",
  furniture: "#48606F",
  furnitureShade: "#364B59",
  cloth: "#D7DEE4",
  clothShade: "#AEBAC4",
  steel: "#8E8E93",
  steelShade: "#636366",
  steam: "#7FA6C4",
};

/** The colours of the drawings, which have one form for each theme. */
export const useInks = (): typeof LIGHT => (useAppTheme().dark ? DARK : LIGHT);
