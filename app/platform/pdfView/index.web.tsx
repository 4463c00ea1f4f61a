import { useEffect, useEffectEvent, useRef, useState } from "react";
import type { PdfDocument, PdfPage } from "./reader.web";
import type { PdfViewProps } from "./types";

export type * from "./types";

/** The width by the height of a letter page, which most documents have. It holds until a page is loaded. */
const LETTER = 8.5 / 11;

/** The browser's own viewer would tell neither failures nor links. */
export const PdfView = ({ address, accessibilityLabel, onLoad, onError, onLinkPress }: PdfViewProps) => {
  const [pdf, setPdf] = useState<PdfDocument | null>(null);
  const [width, setWidth] = useState(0);
  const place = useRef<HTMLDivElement>(null);

  const tellLoad = useEffectEvent(onLoad);
  const tellError = useEffectEvent(onError);
  useEffect(() => {
    let close: (() => void) | undefined;
    let isWanted = true;
    const open = async () => {
      const { openPdf } = await import("./reader.web");
      if (!isWanted) return;
      const reading = openPdf(address);
      ({ close } = reading);
      const opened = await reading.opened;
      if (!isWanted) return;
      setPdf(opened);
      tellLoad();
    };
    open().catch((error: unknown) => isWanted && tellError(error));
    return () => {
      isWanted = false;
      close?.();
      setPdf(null);
    };
  }, [address]);

  useEffect(() => {
    if (!place.current) return;
    const observer = new ResizeObserver(([entry]) => setWidth(Math.round(entry?.contentRect.width ?? 0)));
    observer.observe(place.current);
    return () => observer.disconnect();
  }, []);

  const showPage = (index: number) => place.current?.children[index]?.scrollIntoView();
  return (
    <div
      ref={place}
      role="document"
      aria-label={accessibilityLabel}
      style={{ position: "absolute", inset: 0, overflow: "auto", background: "#d4d4d8" }}
    >
      {width > 0 &&
        Array.from({ length: pdf?.pageCount ?? 0 }, (_, index) => (
          <Page
            key={index}
            pdf={pdf}
            index={index}
            width={width}
            showPage={showPage}
            onLinkPress={onLinkPress}
          />
        ))}
    </div>
  );
};

interface PageProps extends Pick<PdfViewProps, "onLinkPress"> {
  readonly pdf: PdfDocument | null;
  readonly index: number;
  readonly width: number;
  readonly showPage: (index: number) => void;
}

/** Is drawn while it is near: all pages of a manual together take more memory than a tablet has. */
const Page = ({ pdf, index, width, showPage, onLinkPress }: PageProps) => {
  const sheet = useRef<HTMLDivElement>(null);
  const [isNear, setIsNear] = useState(false);
  const [page, setPage] = useState<PdfPage | null>(null);
  const [ratio, setRatio] = useState(LETTER);

  useEffect(() => {
    if (!sheet.current) return;
    const observer = new IntersectionObserver(([entry]) => setIsNear(entry?.isIntersecting ?? false), {
      root: sheet.current.parentElement,
      rootMargin: "100%",
    });
    observer.observe(sheet.current);
    return () => observer.disconnect();
  }, []);

  useEffect(() => {
    if (!isNear || !pdf) return;
    let isWanted = true;
    // A page that cannot be read stays white.
    pdf.openPage(index).then(
      (opened) => {
        if (!isWanted) return;
        setPage(opened);
        setRatio(opened.ratio);
      },
      () => {},
    );
    return () => {
      isWanted = false;
      setPage(null);
    };
  }, [pdf, index, isNear]);

  return (
    <div
      ref={sheet}
      style={{
        position: "relative",
        aspectRatio: ratio,
        marginBottom: 8,
        background: "white",
      }}
    >
      {isNear && page && (
        <>
          <Drawing key={width} page={page} width={width} />
          {page.links.map(({ place, address, page: target }, position) => (
            <a
              key={position}
              href={address ?? `#${target}`}
              aria-label={address}
              onClick={(event) => {
                event.preventDefault();
                if (address) onLinkPress(address);
                else if (target !== undefined) showPage(target);
              }}
              style={{ position: "absolute", ...inPercent(place) }}
            />
          ))}
        </>
      )}
    </div>
  );
};

const inPercent = (place: Readonly<Record<string, number>>) =>
  Object.fromEntries(Object.entries(place).map(([side, part]) => [side, `${part * 100}%`]));

const Drawing = ({ page, width }: { readonly page: PdfPage; readonly width: number }) => {
  const canvas = useRef<HTMLCanvasElement>(null);
  useEffect(() => (canvas.current ? page.draw(canvas.current, width) : undefined), [page, width]);
  return (
    <canvas ref={canvas} style={{ width: "100%", height: "100%" }}>
      {page.text}
    </canvas>
  );
};
