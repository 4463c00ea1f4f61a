/** Secrets such as the device key. They lie encrypted, under a key that the application itself cannot read out. */
export interface SecureStoreOptions {
  /** Items of one service form a group. */
  readonly keychainService: string;
  /** Android's name for the place where the items lie. */
  readonly sharedPreferencesName?: string;
  /** iOS: readable also while the device is locked, once it was unlocked after its start. */
  readonly kSecAttrAccessible?: "kSecAttrAccessibleAfterFirstUnlock";
}

export interface SecureItem {
  readonly service: string;
  readonly key: string;
  readonly value: string;
}

export interface SecureStore {
  get(key: string, options: SecureStoreOptions): Promise<string | null>;
  set(key: string, value: string, options: SecureStoreOptions): Promise<void>;
  remove(key: string, options: SecureStoreOptions): Promise<void>;
  /** One group for each service asked for; here always one. */
  getAll(options: SecureStoreOptions): Promise<readonly (readonly SecureItem[])[]>;
}
