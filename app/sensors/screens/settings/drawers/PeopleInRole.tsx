/*
 * Shows the people of one role in a drawer, or an empty state when the list has no entries. The
 * caller hands over the finished list, and each entry is drawn by `PersonWithContactInfoListItem`.
 * Nothing can be edited here: the back button and "Done" both call `requestClose`, while closing
 * the drawer itself calls `cancel`.
 */
import { Divider, EmptyState } from "../../../../components";
import { BottomActionButton } from "../../../../components/BottomActionButton";
import { Drawer } from "../../../../components/Drawer";
import type { PopupProps } from "../../../../components/portal/host";
import { t } from "../../../../core/translator";
import type { Recipient } from "../options/records";
import { PersonWithContactInfoListItem } from "./PersonWithContactInfoListItem";

interface Props extends PopupProps {
  /** The name of the role. */
  readonly title: string;
  /**
   * Shown in the order given. Each `id` must be unique, since it is the key of the row.
   */
  readonly people: readonly Recipient[];
}

/** The people with a role, and how each can be reached. */
export const PeopleInRole = ({ title, people, open, requestClose, cancel }: Props) => (
  <Drawer visible={open} onClose={cancel}>
    <Drawer.BackButton title={title} onClose={requestClose} />
    <Divider />
    {people.length === 0 ? (
      <EmptyState
        header={t("No people in this role.")}
        caption={t("You can add people to this role in the people module or on the Kevra Web Portal.")}
      />
    ) : (
      <Drawer.Content style={{ padding: 0, gap: 0 }}>
        {people.map((person) => (
          <PersonWithContactInfoListItem key={person.id} person={person} />
        ))}
      </Drawer.Content>
    )}
    <BottomActionButton buttonText={t("Done")} color="green" onPress={requestClose} />
  </Drawer>
);
