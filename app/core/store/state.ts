/**
 * What the store holds. Each slice adds itself, in the file that has its reducer:
 *
 *     declare module "../core/store/state" {
 *       interface State {
 *         readonly weather: WeatherState;
 *       }
 *     }
 */
export interface State {}
