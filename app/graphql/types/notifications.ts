import { children, column, common, reference, toNumber, type TypeMapping } from "../execution/mapping";

export const notificationTypes = {
  Notification: {
    table: "Notification",
    // A notification whose role is gone would tell nobody.
    rows: `(SELECT * FROM Notification WHERE groupId IN (SELECT id FROM "Group"))`,
    fields: {
      ...common,
      assignedRole: reference("groupId"),
      listTemplate: reference("listTemplateId"),
      notificationMethods: children("notificationId"),
      notificationTypes: children("notificationId"),
      location: reference("locationId"),
      contentGroup: reference("contentGroupId"),
    },
  },
  NotificationMethod: {
    table: "NotificationHasMethod",
    key: ["notificationId", "methodId"],
    fields: { ...common, method: column("methodId", toNumber) },
  },
  NotificationTrigger: {
    table: "NotificationHasType",
    key: ["notificationId", "typeId"],
    fields: { ...common, type: column("typeId", toNumber) },
  },
} satisfies Record<string, TypeMapping>;
