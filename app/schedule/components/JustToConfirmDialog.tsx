/*
 * Asks people to confirm something and draws nothing while open is false. The footer depends on
 * the reader: a manager can discard or submit, while anybody else gets a single button that also
 * runs onSubmit. Closing the box runs onCancel. The last paragraph can end in a link to a help
 * article, and following that link cancels the dialog as well.
 */
import { Button, Text } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { t } from "../../core/translator";
import { SUPPORT_ARTICLE_IDS } from "../../help/articleIds";
import { useSupportArticles } from "../../help/withSupportArticles";
import { LinkButton } from "./LinkButton";

interface Props {
  readonly open: boolean;
  readonly title?: string;
  /** Each is a paragraph. */
  readonly messages?: readonly string[];
  readonly loading?: boolean;
  /** Managers confirm the decision; others only take note of it. */
  readonly isManager?: boolean;
  /** Offers the article on the two kinds of availability. */
  readonly shouldShowMoreDetails?: boolean;
  readonly onCancel: () => void;
  readonly onDiscard?: () => void;
  readonly onSubmit: () => void;
}

/** Asks once more before a decision. */
export const JustToConfirmDialog = ({ open, ...rest }: Props) => open && <OpenDialog {...rest} />;

/**
 * The default texts stand in the parameter list, so they are translated on each render and not
 * once at import. While loading is true the submitting button is disabled, which keeps a second
 * tap from sending the decision twice.
 */
const OpenDialog = ({
  title = t("Just to confirm..."),
  messages = [
    t(
      "It looks like you made an important decision. Tap 'Submit' to save your selection; otherwise tap 'Discard'.",
    ),
  ],
  loading = false,
  isManager = true,
  shouldShowMoreDetails = false,
  onCancel,
  onDiscard,
  onSubmit,
}: Omit<Props, "open">) => (
  <DialogBox title={title} close={onCancel}>
    <DialogBox.Content>
      {messages.map((message, index) => (
        <Text key={message}>
          {message}
          {shouldShowMoreDetails && index === messages.length - 1 && <MoreDetails onPress={onCancel} />}
        </Text>
      ))}
    </DialogBox.Content>
    <DialogBox.Footer>
      {isManager ? (
        <>
          <Button asLink onPress={onDiscard}>
            {t("Discard")}
          </Button>
          <Button loading={loading} disabled={loading} onPress={onSubmit}>
            {t("Submit")}
          </Button>
        </>
      ) : (
        <Button asLink loading={loading} disabled={loading} onPress={onSubmit}>
          {t("Ok, got it.")}
        </Button>
      )}
    </DialogBox.Footer>
  </DialogBox>
);

/**
 * A component of its own, so that the hook for the article runs only in dialogs that show the
 * link.
 */
const MoreDetails = ({ onPress }: { readonly onPress: () => void }) => {
  const { NEW_AVAILABILITY_VS_OLD: article } = useSupportArticles(
    SUPPORT_ARTICLE_IDS.NEW_AVAILABILITY_VS_OLD,
  );
  const open = () => {
    // The dialog is closed first, so that it isn't left open along with the article. It closes
    // even if there is no article to open.
    onPress();
    article?.open();
  };
  return (
    <>
      {" "}
      <LinkButton nestedText underlined label={t("More details.")} onPress={open} />
    </>
  );
};
