/*
 * Wraps the content of a last step in `StepFrame` and connects it to a submission: the button is
 * busy while saving, and a refused attempt brings up the newer version above the person's own
 * entries. The entries stay on the screen all the while, so the same button can send them once
 * more. What is sent, and how, is up to the caller's `submission`.
 */
import { type ComponentProps, useEffect, useRef } from "react";
import { ScrollView, type ScrollViewInstance } from "react-native";
import { Divider, Text } from "../../../components";
import { useKeptOpen } from "../../../components/useUnsaved";
import { t } from "../../../core/translator";
import { QueryState } from "../../../graphql/client";
import type { AvailabilityFlowState } from "../../availability/flowState";
import { ActingAs } from "../../components/ActingAs";
import { ScheduleContentWrapper } from "../frame/ScheduleContentWrapper";
import { AvailabilityContent } from "./AvailabilityContent";
import { Hint } from "./Hint";
import { Section } from "./Section";
import { StepFrame } from "./StepFrame";
import type { useSubmission } from "./useSubmission";

/**
 * Label and busy state are left out because this step sets them itself; the other props of
 * `StepFrame` are passed through.
 */
interface Props extends Omit<ComponentProps<typeof StepFrame>, "buttonLabel" | "isBusy"> {
  readonly flow: AvailabilityFlowState;
  readonly submission: ReturnType<typeof useSubmission>;
}

/** The frame of the last step, from which a change is sent. */
export const ReviewStep = ({ flow, submission, children, ...frame }: Props) => {
  const { allowPreferred = false, dayStartHour, proxyModeForPersonId } = flow;
  // `timesRefused` counts the refusals, while `query` and `item` belong to the version that has
  // been stored meanwhile.
  const { timesRefused, query, item } = submission.newer;
  const list = useRef<ScrollViewInstance>(null);
  // Whoever is signed out meanwhile must not find the steps again once it is sent.
  useKeptOpen(submission.isSaving);
  // The newer version appears at the top, but the person may have scrolled far down. Depending on
  // the count and not on a flag makes a second refusal, from 1 to 2, scroll up again; the initial
  // 0 does nothing.
  useEffect(() => {
    if (timesRefused > 0) list.current?.scrollTo({ y: 0 });
  }, [timesRefused]);
  return (
    <StepFrame {...frame} buttonLabel={t("Submit")} isBusy={submission.isSaving}>
      <ScrollView ref={list}>
        <ScheduleContentWrapper isStep>
          {proxyModeForPersonId === undefined ? (
            <Hint text={t("Shifts that you already have stay yours.")} />
          ) : (
            <ActingAs personId={proxyModeForPersonId} />
          )}
          {timesRefused > 0 && (
            <>
              <QueryState query={query} data={item} empty={t("This availability is gone.")}>
                {(newer) => (
                  <>
                    <Section title={t("Changed meanwhile")}>
                      <Text>{t("Your hours below take the place of these if you submit them again.")}</Text>
                    </Section>
                    <AvailabilityContent
                      item={newer}
                      allowPreferred={allowPreferred}
                      dayStartHour={dayStartHour}
                    />
                  </>
                )}
              </QueryState>
              <Divider />
            </>
          )}
          {children}
        </ScheduleContentWrapper>
      </ScrollView>
    </StepFrame>
  );
};
