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
  /** The service's own text if it sent no number. */
  readonly currentTemperature?: number | string;
  /** Code of two letters. */
  readonly country: string;
  readonly high?: number;
  readonly low?: number;
  readonly conditionKeywords: readonly string[];
}

export interface WeatherReading {
  readonly currentConditions: CurrentConditions;
  /** The days after today. */
  readonly forecast: readonly Day[];
  /** Name of the weather service, which has to be shown. */
  readonly source: string;
}

/** A day as the service sends it, before keywords are looked up in its condition. */
export type PlainDay = Omit<Day, "conditionKeywords">;
export interface PlainReading extends Omit<WeatherReading, "currentConditions" | "forecast"> {
  readonly currentConditions: Omit<CurrentConditions, "conditionKeywords">;
  readonly forecast: readonly PlainDay[];
}
