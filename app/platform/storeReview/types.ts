/** The system's own question whether people like the application, which leads to its store. */
export interface StoreReview {
  isAvailable(): Promise<boolean>;
  /** Whether people were asked. Systems don't ask every time. */
  request(): Promise<boolean>;
}
