import { clock } from "../../platform/clock";
import { systemInfo } from "../../platform/systemInfo";
import { onError } from "../logging";

/** How this run came up, in seconds. */
interface StartupInfo {
  /** Since 1970; 0 until known. */
  appStartTime: number;
  nativeStartDelay: number;
  nativeLaunchedDelay: number;
  /** Marks: when something was reached, counted from the start. */
  [mark: string]: number;
}

const info: StartupInfo = { appStartTime: 0, nativeStartDelay: 0, nativeLaunchedDelay: 0 };

/** Watches how the application comes up. */
export const AppMon = {
  async init(): Promise<void> {
    const { appStartTime, startToMain, startToLaunched } = await systemInfo.startupTimes();
    AppMon.setInfo({ appStartTime, nativeStartDelay: startToMain, nativeLaunchedDelay: startToLaunched });
  },

  setInfo: (fields: Readonly<Record<string, number>>): void => void Object.assign(info, fields),

  /** The record itself, not a copy. */
  getInfo: (): StartupInfo => info,

  setDelayFromAppStart(name: string): void {
    const time = clock.now() / 1000;
    const store = () => AppMon.setInfo({ [name]: time - info.appStartTime });
    if (info.appStartTime) store();
    else
      void AppMon.init().then(store, (error: unknown) => {
        onError("setDelayFromAppStart", error);
      });
  },
};
