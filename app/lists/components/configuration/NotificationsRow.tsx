/*
 * Names the notified roles in one row and, on a press, opens a drawer that tells for each
 * notification which events it is about and how it is sent. Both views draw the same array and
 * change nothing in it. Codes from the template pass through two label lookups, and a code that
 * neither knows drops out of the text.
 */
import { Divider, ListItem, type PopupProps, usePromisePortal } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { t } from "../../../core/translator";
import { ListConfigurationItem } from "../../../items/components/listPlan/ListConfigurationItem";

export interface ListNotification {
  readonly id: string;
  readonly assignedRole?: { readonly name?: string | null } | null;
  /**
   * Null is allowed here and for the methods: the optional map then yields undefined, and
   * joinLabels falls back to its empty default.
   */
  readonly notificationTypes?: readonly { readonly type?: string | null }[] | null;
  readonly notificationMethods?: readonly { readonly method?: string | null }[] | null;
}

interface Props {
  readonly notifications: readonly ListNotification[];
}

/**
 * The undefined makes the compiler treat a lookup as possibly empty, since type and method can be
 * any string.
 */
type Labels = Readonly<Record<string, string | undefined>>;

/**
 * The table is built inside the call, so t runs on each drawing and not just once when the module
 * loads.
 */
const getNotificationTypeLabel = (type: string): string | undefined => {
  const labels: Labels = {
    LIST_DISPLAYED: t("List is displayed"),
    LIST_OVERDUE: t("List is overdue"),
    LIST_COMPLETED: t("List is completed"),
    OUT_OF_RANGE_ITEMS: t("Measurement out of range"),
  };
  return labels[type];
};

const getNotificationMethodLabel = (method: string): string | undefined => {
  const labels: Labels = { EMAIL: t("Email"), SMS: t("Text Message") };
  return labels[method];
};

/** Leaves out values without a label, which would mean nothing to people. */
const joinLabels = (labels: readonly (string | undefined)[] = []): string =>
  labels.filter(Boolean).join(", ");

/** Who is notified of the template's lists. This is set with the template and only shown here. */
export const NotificationsRow = ({ notifications }: Props) => {
  const { showPortal } = usePromisePortal();
  // One entry for each notification, in their order, so a role with two of them is named twice.
  const roles = notifications.map(({ assignedRole }) => assignedRole?.name ?? "").join(", ");
  return (
    <ListConfigurationItem
      title={t("Notifications")}
      description={notifications.length === 0 ? t("Not set on this template") : roles}
      icon="bell"
      disabled={notifications.length === 0}
      onPress={() => showPortal(NotificationSet, { notifications })}
    />
  );
};

/**
 * The row passes only the notifications; the other props come from the portal. A description has
 * up to two lines, events above methods: LIST_OVERDUE and LIST_COMPLETED by EMAIL read "List is
 * overdue, List is completed" and below it "Email". An empty line is filtered out before joining.
 */
const NotificationSet = ({ notifications, open, requestClose, cancel }: Props & PopupProps) => (
  <Drawer visible={open} onClose={cancel}>
    <Drawer.Header title={t("Notifications")} onClose={requestClose} />
    <Divider />
    <Drawer.Content>
      {notifications.map(({ id, assignedRole, notificationTypes, notificationMethods }) => (
        <ListItem
          key={id}
          title={assignedRole?.name ?? ""}
          description={[
            joinLabels(notificationTypes?.map(({ type }) => getNotificationTypeLabel(type ?? ""))),
            joinLabels(notificationMethods?.map(({ method }) => getNotificationMethodLabel(method ?? ""))),
          ]
            .filter(Boolean)
            .join("\n")}
        />
      ))}
    </Drawer.Content>
  </Drawer>
);
