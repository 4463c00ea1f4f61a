/** The maker's own tablets, on which a launcher keeps the application in front. */
export interface Kiosk {
  /** Whether this is one of them. */
  isPresent(): Promise<boolean>;
}
