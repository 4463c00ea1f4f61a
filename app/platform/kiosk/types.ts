/** The maker's own tablets, on which a launcher keeps the application in front. */
export interface Kiosk {
  /** Whether this is one of them. */
  isPresent(): Promise<boolean>;
  /** Null where there is no launcher. */
  getLauncherVersion(): Promise<LauncherVersion | null>;
  /** The launcher looks for a new version of the application or of itself, and offers to install it. */
  updateCheckViaLauncher(target: "kevra" | "launcher"): Promise<void>;
}

export interface LauncherVersion {
  readonly name: string;
  readonly code: number;
}
