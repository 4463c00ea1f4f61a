import type { SensorSettings_online_Query as SettingsQuery } from "../__generated__/SensorSettings_online_Query.graphql";

type Missing = null | undefined;
type ServerSensor = NonNullable<SettingsQuery["response"]["sensorDevices"]>[number];
export type ServerRule = NonNullable<ServerSensor["scenarios"]>[number];
type NotificationRecord = NonNullable<ServerRule["notifications"]>[number];

/** The channels in the order of the settings. */
export const CHANNEL_KINDS = ["push", "email", "sms"] as const;
export type ChannelKind = (typeof CHANNEL_KINDS)[number];

export const ADMIN_GROUPS = [
  "notifyCompanyAdmins",
  "notifyContentGroupAdmins",
  "notifyLocationAdmins",
] as const;
export type AdminGroup = (typeof ADMIN_GROUPS)[number];

export interface NotifiedRole {
  readonly id: string;
  readonly name?: string | Missing;
}

/** Who is told through one channel. Each rule has one for every kind, however many records the server has of them. */
export interface Channel extends Readonly<Record<AdminGroup, boolean>> {
  readonly kind: ChannelKind;
  /** The id of the channel's record. Missing until there is one. */
  readonly id?: string;
  /** The record still serves other kinds too. */
  readonly isShared?: boolean;
  readonly roles: readonly NotifiedRole[];
  readonly sendReminder: boolean;
}

/** The ids of roles, and the names of groups of administrators. */
export const getRecipientIds = (channel: Channel): readonly string[] => [
  ...channel.roles.map(({ id }) => id),
  ...ADMIN_GROUPS.filter((group) => channel[group]),
];

const FLAGS = {
  push: "enablePushNotification",
  email: "enableEmailNotification",
  sms: "enableSMSNotification",
} as const satisfies Record<ChannelKind, keyof NotificationRecord>;

const serves = (record: NotificationRecord, kind: ChannelKind): boolean => record[FLAGS[kind]] === true;
const isShared = (record: NotificationRecord): boolean =>
  CHANNEL_KINDS.filter((kind) => serves(record, kind)).length !== 1;

/** Flags of a record that serves this kind alone. */
export const getChannelFlags = (channel: ChannelKind) => ({
  enablePushNotification: channel === "push",
  enableEmailNotification: channel === "email",
  enableSMSNotification: channel === "sms",
});

interface FlattenedNotifications {
  readonly notifications: readonly Channel[];
  /** Records that are no longer needed once each channel has its own. */
  readonly notificationIdsToDelete: readonly string[];
}

/**
 * Makes one channel for each kind. Rules that were made elsewhere can have one record for all kinds, or several for
 * one. A channel keeps the record that serves it alone; the first without one takes over a shared record, and the
 * others get new ones.
 */
export const getFlattenedNotifications = (
  notifications: readonly NotificationRecord[] | Missing,
): FlattenedNotifications => {
  const records = (notifications ?? []).filter(({ isActive }) => isActive);
  const sendReminder = records.some((record) => record.sendReminder);
  const own = CHANNEL_KINDS.map((kind) =>
    records.find((record) => serves(record, kind) && !isShared(record)),
  );
  const heir = own.indexOf(undefined);
  const shared = heir < 0 ? undefined : records.find(isShared);

  const channels = CHANNEL_KINDS.map((kind, at): Channel => {
    const serving = records.filter((record) => serves(record, kind));
    const roles = new Map(serving.flatMap((record) => (record.roles ?? []).map((role) => [role.id, role])));
    const notifies = (group: AdminGroup) => serving.some((record) => record[group]);
    const takesOver = at === heir && shared !== undefined;
    return {
      kind,
      id: (takesOver ? shared : own[at])?.id,
      ...(takesOver && { isShared: true }),
      notifyCompanyAdmins: notifies("notifyCompanyAdmins"),
      notifyContentGroupAdmins: notifies("notifyContentGroupAdmins"),
      notifyLocationAdmins: notifies("notifyLocationAdmins"),
      roles: [...roles.values()].toSorted(compareRoles),
      sendReminder,
    };
  });
  const kept = channels.map(({ id }) => id);
  return {
    notifications: channels,
    notificationIdsToDelete: records.map(({ id }) => id).filter((id) => !kept.includes(id)),
  };
};

/** Sorts by name, whatever its capitals. */
export const compareRoles = (one: NotifiedRole, other: NotifiedRole): number =>
  (one.name ?? "").localeCompare(other.name ?? "", undefined, { numeric: true, sensitivity: "base" });
