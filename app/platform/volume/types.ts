/** How loud the device is, from 0 to 1. */
export interface Volume {
  get(): Promise<number>;
  set(value: number): Promise<void>;
  /** Also hears the device's own buttons. Gives the function that ends it. */
  subscribe(listener: (value: number) => void): () => void;
}
