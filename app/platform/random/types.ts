export interface Random {
  /** From the platform's secure source. */
  bytes(count: number): Uint8Array;
}
