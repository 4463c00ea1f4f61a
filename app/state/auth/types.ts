/** How a device is used: by everybody with a PIN, or by the one person it was set up for. */
export const DeviceMode = {
  Shared: "SHARED",
  Personal: "PERSONAL",
  Employee: "EMPLOYEE",
} as const;
export type DeviceMode = (typeof DeviceMode)[keyof typeof DeviceMode];

/** What a device keeps for each location that it is connected to. */
export interface LocationCredentials {
  readonly deviceKey: string;
  readonly deviceId: string;
  readonly locationId: string;
  readonly locationName: string;
  readonly companyId: string;
  readonly companyName: string;
  readonly customDomain?: string | null;
  readonly authKeyId?: string | null;
  /** The device's token at this location. */
  readonly graphQLToken?: string | null;
  /** The token of the person that a personal device belongs to. Stored under this spelling. */
  readonly personalQraphQLToken?: string | null;
  /** Unix seconds of the last start on this location. */
  readonly accessTimestamp?: number;
}

/** The device's identity and connection. Answers of the server may add further fields. */
export interface DeviceAuthState {
  readonly authKeyId: string | null;
  readonly brand: string | null;
  readonly companyCreateTimestamp: number | null;
  readonly companyId: string | null;
  readonly companyName: string | null;
  readonly customDomain: string | null;
  readonly daysToSyncBack: number | null;
  readonly deviceId: string | null;
  readonly deviceKey: string | null;
  readonly deviceName: string | null;
  readonly deviceType: string;
  readonly deviceMode: DeviceMode;
  readonly error: unknown;
  readonly grants: Readonly<Record<string, unknown>> | null;
  readonly graphQLToken: string | null;
  readonly invoiceItemTypeCategoryId: string | null;
  readonly invoiceItemTypeCategoryName: string | null;
  readonly locationId: string | null;
  readonly locationName: string | null;
  readonly mode: string | null;
  readonly socketUrl: string | null;
  readonly statusCode: number | string | null;
  readonly statusMsg: string | null;
  readonly pushToken: string | null;
  /** The device may begin its first download. */
  readonly payload: boolean;
  readonly physicalDeviceId?: string | null;
  readonly personalQraphQLToken?: string | null;
  /** The person that a personal device belongs to. */
  readonly userId?: string | null;
  readonly [field: string]: unknown;
}

export type DeviceAuthFields = Partial<DeviceAuthState>;

/** A location that an account may connect a device to. */
export interface AccessibleLocation {
  readonly authCode: string;
  readonly locationName: string;
}

export interface LocationAccessGroup {
  readonly locations: readonly AccessibleLocation[];
}

type Flag = boolean | number | null | undefined;

/** What a person may do at one company. Flags below the company count only as the number 1. */
export interface CompanyGrants {
  readonly isSuperGlobalAdmin?: Flag;
  readonly isGlobalAdmin?: Flag;
  readonly isAdmin?: Flag;
  readonly isBillingAdmin?: Flag;
  readonly isKevraSensorsAdmin?: Flag;
  readonly company?: Readonly<
    Record<
      string,
      {
        readonly contentGroups?: Readonly<
          Record<
            string,
            {
              readonly isContentGroupAdmin?: Flag;
              readonly locations?: Readonly<Record<string, Readonly<Record<string, Flag>>>>;
            }
          >
        >;
      }
    >
  >;
}

/** What is known of a person who signed in with an account. It fills up as the answers arrive. */
export interface PersonalAuthInfo {
  readonly graphQLToken?: string;
  readonly grants?: Readonly<Record<string, CompanyGrants>>;
  readonly mode?: string;
  readonly user?: { readonly id?: string } & Readonly<Record<string, unknown>>;
  readonly companyId?: string;
  readonly locationId?: string;
}

export interface PersonalAccess {
  readonly authInfo: PersonalAuthInfo;
  readonly error?: unknown;
}
