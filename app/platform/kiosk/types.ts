/** The maker's own tablets, on which a launcher keeps the application in front. */
export interface Kiosk {
  /** Whether the launcher can be spoken to at all. Without that every answer is no. */
  readonly isSupported: boolean;
  /** Whether this is one of them. */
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
