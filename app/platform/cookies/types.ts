/** What web pages that were shown inside the application have stored. */
export interface Cookies {
  clear(): Promise<void>;
}
