/*
 * Declares the table of notifications and the link tables that tie a notification to its groups,
 * persons, methods and types through `notificationId`. Notifications, methods and types are
 * declared to sync both ways, groups and persons only down. Only `Notification` has defaults for
 * its id, times and `active`; whoever writes a link row supplies them.
 */
import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { entity, int, text } from "./declare";

/** Tells a role about the lists of a template. */
export const Notification = entity("Notification", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    locationId: text(),
    companyId: text(),
    listTemplateId: text({ index: true }),
    groupId: text(),
    contentGroupId: text(),
    active: int({ default: 1 }),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    syncedTime: int(),
  },
});

/**
 * The key is the row's own `id`, so it does not stop two rows from joining the same notification
 * and group. The links to methods and types are keyed by the pair instead.
 */
export const NotificationHasGroup = entity("NotificationHasGroup", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    notificationId: text(),
    groupId: text(),
    createTime: int(),
    updateTime: int(),
    active: int(),
    syncedTime: int(),
  },
});

/**
 * Built like `NotificationHasGroup`. `active` has no default, so a row has to bring its own value.
 */
export const NotificationHasPerson = entity("NotificationHasPerson", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    notificationId: text(),
    personId: text(),
    createTime: int(),
    updateTime: int(),
    active: int(),
    syncedTime: int(),
  },
});

/** How a notification is sent. */
export const NotificationHasMethod = entity("NotificationHasMethod", {
  sync: "both",
  columns: {
    notificationId: text({ key: true }),
    methodId: text({ key: true }),
    createTime: int(),
    updateTime: int(),
    active: int(),
    contentGroupId: text(),
    locationId: text(),
    syncedTime: int(),
  },
});

/** What sets a notification off. */
export const NotificationHasType = entity("NotificationHasType", {
  sync: "both",
  columns: {
    notificationId: text({ key: true }),
    typeId: text({ key: true }),
    createTime: int(),
    updateTime: int(),
    active: int(),
    contentGroupId: text(),
    locationId: text(),
    syncedTime: int(),
  },
});
