/** The maker's own tablets, on which a launcher keeps the application in front. */
export interface Kiosk {
  /** Whether this build can talk to a launcher. If not, all answers below are false or null. */
  readonly isSupported: boolean;
  /** Whether this device is one of these tablets. */
  isPresent(): Promise<boolean>;
  /** Null where there is no launcher. */
  getLauncherVersion(): Promise<LauncherVersion | null>;
  /** The launcher looks for a new version of the application or of itself, and offers to install it. */
  updateCheckViaLauncher(target: "kevra" | "launcher"): Promise<void>;
  /** Whether this application may install others, as it does with a new launcher. */
  canInstallApps(): Promise<boolean>;
  startLauncherDownload(): Promise<void>;
  /** Opens the system's page on which people allow this application to install others. */
  openInstallSettings(): Promise<void>;
}

export interface LauncherVersion {
  readonly name: string;
  readonly code: number;
}
