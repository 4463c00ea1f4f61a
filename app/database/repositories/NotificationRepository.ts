import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { type Notification, NotificationHasMethod, NotificationHasType } from "../entities";
import { BaseRepository } from "./BaseRepository";

interface NewNotification {
  readonly locationId: string;
  readonly companyId: string;
  readonly roleId: string;
  readonly listTemplateId: string;
  readonly methods: readonly string[];
  readonly types: readonly string[];
}

export class NotificationRepository extends BaseRepository<typeof Notification> {
  /** Has a role notified of a template's lists: at which events, and how. */
  createWithMethodAndType({
    locationId,
    companyId,
    roleId,
    listTemplateId,
    methods,
    types,
  }: NewNotification): void {
    const now = nowInSeconds();
    const common = { locationId, createTime: now, updateTime: now, active: 1 };
    const notificationId = newId();
    this.create({ ...common, id: notificationId, companyId, listTemplateId, groupId: roleId });

    const hasType = new BaseRepository(this.connection, NotificationHasType);
    const hasMethod = new BaseRepository(this.connection, NotificationHasMethod);
    for (const typeId of types) hasType.create({ ...common, notificationId, typeId });
    for (const methodId of methods) hasMethod.create({ ...common, notificationId, methodId });
    this.append(hasType.getQueries());
    this.append(hasMethod.getQueries());
  }
}
