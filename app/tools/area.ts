import type { Area } from "../components/Area";
import { weatherReducer } from "./state/weather";

export const tools: Area = { name: "tools", slices: { weather: weatherReducer } };
