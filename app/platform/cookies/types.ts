/** The cookies of web pages that were shown inside the application. */
export interface Cookies {
  clear(): Promise<void>;
}
