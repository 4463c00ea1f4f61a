/*
 * Shows a bar of external links at four lengths and a review dialog that is opened by a button.
 * Link presses do nothing, and the dialog's answers only change local state.
 */
import { useState } from "react";
import { Button } from "../../components";
import { ExternalLinksBar } from "../../help/components/ExternalLinksBar";
import { ReviewDialog } from "../../help/components/ReviewDialog";
import { Section } from "../Section";

/**
 * The index becomes the id as a string, and all links share one address. The fourth has an icon
 * name that is not meant to exist, so the bars with 4 and 6 links include it and those with 2 and
 * 3 do not.
 */
const LINKS = [
  { name: "Order produce", iconName: "cart-outline" },
  { name: "Guest reviews", iconName: "star-outline" },
  { name: "Pay stubs", iconName: "currency-usd" },
  { name: "Uniforms", iconName: "no-such-icon" },
  { name: "Weather", iconName: "thermometer" },
  { name: "Menu", iconName: "food" },
].map((link, id) => ({ ...link, id: String(id), uri: "https://example.com" }));

export const HelpExample = () => {
  // The dialog is mounted only while this is true, so whatever state it keeps itself starts afresh
  // with each opening. `feedback` is held here and survives: text typed before closing is passed
  // in again the next time.
  const [isAsking, setIsAsking] = useState(false);
  const [feedback, setFeedback] = useState("");
  return (
    <>
      {[2, 3, 4, 6].map((count) => (
        <Section key={count} title={`${count} links`}>
          <ExternalLinksBar links={LINKS.slice(0, count)} onPress={() => {}} />
        </Section>
      ))}
      <Section title="Review">
        <Button onPress={() => setIsAsking(true)}>Ask</Button>
        {isAsking && (
          <ReviewDialog
            isOpen
            isSending={false}
            feedback={feedback}
            onChangeFeedback={setFeedback}
            sendFeedback={() => setIsAsking(false)}
            openStore={() => {}}
            onDone={() => setIsAsking(false)}
            title="Are you enjoying the new Kevra scheduling app experience?"
            positiveAnswer="Your Reviews keep us motivated to continue making your experience even better."
            negativeAnswer="We would love to hear from you! Please let us know how we can improve your experience."
          />
        )}
      </Section>
    </>
  );
};
