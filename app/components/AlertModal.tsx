import { t } from "../core/translator";
import { Button } from "./Button";
import { DialogBox } from "./DialogBox";
import type { PopupProps } from "./portal/host";
import { Text } from "./Text";

interface Props extends PopupProps {
  readonly title: string;
  readonly text: string;
  /** The button that does something about the matter. Without it, the alert only informs. */
  readonly action?: { readonly text: string; readonly onPress: () => void };
  /** Names the button that closes the alert and does nothing else. */
  readonly dismissText?: string;
  /** Only its buttons close it. */
  readonly isFirm?: boolean;
}

/** A few words that somebody has to read. */
export const AlertModal = ({ title, text, action, dismissText = t("OK"), isFirm = false, cancel }: Props) => (
  <DialogBox title={title} close={isFirm ? undefined : cancel}>
    <DialogBox.Content>
      <Text>{text}</Text>
    </DialogBox.Content>
    <DialogBox.Footer>
      <Button asLink onPress={cancel}>
        {dismissText}
      </Button>
      {action && (
        <Button
          onPress={() => {
            action.onPress();
            cancel();
          }}
        >
          {action.text}
        </Button>
      )}
    </DialogBox.Footer>
  </DialogBox>
);
