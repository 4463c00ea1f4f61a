/*
 * Lets a person pick recipients, confirm their consent and have the server send the work order by
 * e-mail. The choice is made in RecipientsDrawer, which hands its result back through a promise,
 * and the history query supplies both the addresses to offer and the offline state of the page.
 * Sending first passes on the latest answers, then checks that the same person is still signed in,
 * and only then commits the mutation. Recipients and consent live in EmailForm, so they outlast a
 * spell without connection.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { useAuth } from "../../../auth/components/AuthProvider";
import { OfflineState, ROWS_COLUMN, useAppTheme, usePromisePortal } from "../../../components";
import { CollapsibleAppBar } from "../../../components/CollapsibleAppBar";
import { FAB } from "../../../components/FAB";
import { ErrorModal } from "../../../components/notices";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { useUnsaved } from "../../../components/useUnsaved";
import { getContextInfo } from "../../../core/context";
import { logLists } from "../../../core/logging";
import { t } from "../../../core/translator";
import { orUnknown, useSave } from "../../../graphql/client";
import { ListConfigurationItem } from "../../../items/components/listPlan/ListConfigurationItem";
import { WORK_ORDER_INSTANCES } from "../../../items/navigation/paths";
import { OwnPage } from "../../../lists/components/OwnPage";
import { useHistory, useIsStillHere, useLeaving, useParams, useWayBack } from "../../../router";
import { sendLastChanges } from "../../../sync/sendLastChanges";
import type { EmailWorkOrder_createInstanceManualEmail_Mutation as Mutation } from "./__generated__/EmailWorkOrder_createInstanceManualEmail_Mutation.graphql";
import { getEmailOptions, useEmailHistory } from "./emailHistory";
import { EmailHistoryDrawer } from "./EmailHistoryDrawer";
import { RecipientsDrawer } from "./RecipientsDrawer";

const mutation = graphql`
  mutation EmailWorkOrder_createInstanceManualEmail_Mutation($input: CreateInstanceManualEmailInput!) {
    createInstanceManualEmail(input: $input) {
      instanceManualEmail {
        id
      }
    }
  }
`;

/** Has the server send the work order in the path by e-mail. The person has to agree to that. */
export const EmailWorkOrderContainer = () => (
  <OwnPage title={t("Email work order")} start={WORK_ORDER_INSTANCES}>
    <EmailForm />
  </OwnPage>
);

const EmailForm = () => {
  const { id = "" } = useParams<"id">();
  const history = useHistory();
  const isStillHere = useIsStillHere();
  const { colors } = useAppTheme();
  const { ensureLoginAsync } = useAuth();
  const { showPortal, showPortalAsync } = usePromisePortal();
  // Named sentEmails to keep the e-mails of the past apart from emails, the addresses chosen for
  // the next one.
  const { query, emails: sentEmails } = useEmailHistory(id);

  const [emails, setEmails] = useState<readonly string[]>([]);
  // Options of the last saved drawer. They include addresses that were typed and then unticked,
  // which would otherwise be gone when the drawer opens again.
  const [offered, setOffered] = useState<readonly string[]>([]);
  // Starts unticked whenever the form is mounted, and Send stays disabled until it is ticked.
  const [allowSendingEmail, setAllowSendingEmail] = useState(false);
  const [isChoosing, setIsChoosing] = useState(false);
  // The second part covers a drawer that is still open: its changes reach emails only on saving,
  // so until then the drawer reports them through setIsChoosing.
  useUnsaved(emails.length > 0 || isChoosing);
  // The icon in the app bar and useWayBack share this function, so both ways out behave the same.
  const leave = useLeaving(() => history.goBack());
  useWayBack(leave);

  const chooseRecipients = async () => {
    // A Set keeps the first place of each address, so those from the last drawer come first. With
    // new and cold offered before, and cold and zoe in the history, the result is new, cold, zoe.
    // A history that has not been read adds nothing.
    const emailOptions = [...new Set([...offered, ...getEmailOptions(sentEmails ?? [])])];
    const { data } = await showPortalAsync(RecipientsDrawer, { emails, emailOptions, setIsChoosing });
    // There is no data when the drawer was cancelled, and the earlier choice then stays as it was.
    if (!data) return;
    setEmails(data.selectedEmails);
    setOffered(data.emailOptions);
  };
  // The order of the steps matters: note who is signed in, send the answers, compare the person,
  // commit. An error in one of them skips the rest, so neither the way back nor the success
  // message follows a failure.
  const { save: onSend, isSaving } = useSave(
    async (commit) => {
      // Read before the first await, since afterwards it could already be the id of somebody else.
      const { personId } = getContextInfo();
      // The server writes the e-mail, so it needs the latest answers, and maybe the work order itself.
      await sendLastChanges();
      // Somebody else may have signed in while the answers were sent, and must not send the e-mail in that name.
      if (getContextInfo().personId !== personId) return;
      await commit<Mutation>({
        mutation,
        variables: { instanceId: id, emailAddresses: emails },
        online: true,
        withoutClientMutationId: true,
        withoutMode: true,
      });
      // The message is shown even to somebody who has left the page meanwhile, as the e-mail went
      // out all the same. Only the way back depends on still being here.
      if (isStillHere()) history.goBack();
      SnackbarManager.show(t("Email sent"));
    },
    {
      ensure: ensureLoginAsync,
      event: "Error sending work order email",
      text: orUnknown(() => {
        // The modal is the message in this case, so null is returned in place of a text.
        showPortal(ErrorModal);
        return null;
      }, t("No answer has come. The send history tells whether it was sent: have a look before you try again.")),
      log: logLists,
    },
  );
  // Without a connection the rows and the Send button give way to the offline state, but the form
  // itself stays mounted and keeps its values. Send needs at least one recipient and the consent,
  // and it is disabled while saving so that a second press does not send another e-mail.
  return (
    <View style={styles.screen}>
      <CollapsibleAppBar
        titleText={t("Email work order")}
        editable={false}
        middleIconName="send"
        leftIconOnPress={leave}
        content={
          query.offline ? (
            <OfflineState
              caption={t("Sending email requires an internet connection.")}
              onRetry={query.retry}
            />
          ) : (
            <View style={[styles.rows, { backgroundColor: colors.surface }]}>
              <ListConfigurationItem
                icon="account"
                title={
                  emails.length === 0
                    ? t("Select Recipients")
                    : t({ one: "%{count} recipient", other: "%{count} recipients" }, { count: emails.length })
                }
                onPress={() => void chooseRecipients()}
              />
              <ListConfigurationItem
                icon={allowSendingEmail ? "checkbox-marked" : "checkbox-blank-outline"}
                title={t("Recipients consent to receive this email")}
                isChecked={allowSendingEmail}
                onPress={() => setAllowSendingEmail(!allowSendingEmail)}
              />
              <ListConfigurationItem
                icon="history"
                title={t("Send History")}
                onPress={() => showPortal(EmailHistoryDrawer, { instanceId: id })}
              />
            </View>
          )
        }
      />
      {!query.offline && (
        <View style={styles.send}>
          <FAB
            icon="send"
            label={t("Send")}
            accessibilityLabel={t("Send")}
            loading={isSaving}
            disabled={isSaving || !allowSendingEmail || emails.length === 0}
            onPress={() => void onSend()}
          />
        </View>
      )}
    </View>
  );
};

/**
 * The button floats 42 above the bottom edge. The padding of 120 therefore leaves 78 for its
 * height and some space above it.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  // The last row can be scrolled out from below the button.
  rows: { ...ROWS_COLUMN, flexGrow: 1, paddingBottom: 120 },
  send: { position: "absolute", bottom: 42, alignSelf: "center" },
});
