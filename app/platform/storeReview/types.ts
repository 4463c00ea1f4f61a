/** The system's own question whether people like the application, which leads to its store. */
export interface StoreReview {
  isAvailable(): Promise<boolean>;
  /** Asks the system to show its question, which it doesn't every time. Gives whether people were asked. */
  request(): Promise<boolean>;
}
