/**
 * What the store holds. A slice is one file with its state, its actions, its reducer and its selectors, and adds itself
 * here, so that whoever reads the store knows one type:
 *
 *     declare module "../../core/store/state" {
 *       interface State {
 *         readonly weather: WeatherState;
 *       }
 *     }
 */
export interface State {}
