import { Activity, type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import { type AppTheme, useDynamicStyleSheet } from "../../components";
import { LeavingContext } from "../../components/portal/Portal";
import { SlidingPanel } from "../../platform/slidingPanel";
import type { Side } from "./entries";

interface Slide {
  readonly key: string;
  /** The side from which the slide comes, and to which it leaves. */
  readonly side: Side;
  readonly content: ReactNode;
}

/**
 * Shows the last slide. A new one slides in over the others, and one that is gone slides away from the one below.
 * Covered slides keep their state while their effects rest; once shown again, their queries run anew.
 */
export const Slides = ({ slides }: { readonly slides: readonly Slide[] }) => {
  const styles = useDynamicStyleSheet(sheet);
  const [shown, setShown] = useState(slides);
  const [comingKey, setComingKey] = useState<string | null>(null);
  const [leaving, setLeaving] = useState<Slide | null>(null);

  const top = slides.at(-1);
  const lastTop = shown.at(-1);
  const isThere = (slide: Slide | undefined) => slides.some(({ key }) => key === slide?.key);
  if (slides !== shown) {
    setShown(slides);
    if (top?.key !== lastTop?.key) {
      const isOver = isThere(lastTop);
      setComingKey(isOver && top ? top.key : null);
      setLeaving(isOver ? null : (lastTop ?? null));
    }
  }

  const covered = slides.slice(0, comingKey === top?.key ? -2 : -1);
  return (
    <View style={styles.frame}>
      {[...slides, ...(leaving && !isThere(leaving) ? [leaving] : [])].map((slide) => (
        <SlidingPanel
          key={slide.key}
          side={slide.side}
          isShown={slide !== leaving}
          onThere={() => setComingKey((key) => (key === slide.key ? null : key))}
          onGone={() => setLeaving((other) => (other === slide ? null : other))}
          openDuration={slide.key === comingKey ? SLIDE : 0}
          closeDuration={SLIDE}
          minDuration={0}
          leavesAfter={() => false}
          shade={null}
          style={styles.slide}
        >
          <Activity mode={covered.includes(slide) ? "hidden" : "visible"}>
            <View style={[styles.content, slide === leaving && styles.leaving]}>
              <LeavingContext value={slide === leaving}>{slide.content}</LeavingContext>
            </View>
          </Activity>
        </SlidingPanel>
      ))}
    </View>
  );
};

const SLIDE = 280;

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    frame: { flex: 1, overflow: "hidden" },
    slide: {
      ...StyleSheet.absoluteFill,
      backgroundColor: colors.background,
      boxShadow: "0 0 16px #00000033",
    },
    content: { flex: 1 },
    leaving: { pointerEvents: "none" },
  });
