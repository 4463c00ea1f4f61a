/** Temperatures are whole degrees Fahrenheit. */
export interface Day {
  readonly dow: string;
  readonly condition: string;
  readonly high?: number;
  readonly low?: number;
  readonly conditionKeywords: readonly string[];
}

export interface CurrentConditions {
  readonly locationName: string;
  readonly condition: string;
  readonly conditionDescription: string;
  /** The service's own text where it is no number. */
  readonly currentTemperature?: number | string;
  /** Of two letters. */
  readonly country: string;
  readonly high?: number;
  readonly low?: number;
  readonly conditionKeywords: readonly string[];
}

export interface WeatherReading {
  readonly currentConditions: CurrentConditions;
  /** The days after today. */
  readonly forecast: readonly Day[];
  /** Who is to be thanked for it. */
  readonly source: string;
}

/** Before it is told what the words of a condition mean. */
export type PlainDay = Omit<Day, "conditionKeywords">;
export interface PlainReading extends Omit<WeatherReading, "currentConditions" | "forecast"> {
  readonly currentConditions: Omit<CurrentConditions, "conditionKeywords">;
  readonly forecast: readonly PlainDay[];
}
