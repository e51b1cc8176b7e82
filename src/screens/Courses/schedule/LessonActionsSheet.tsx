/*
 * Builds the bottom sheet of actions for one class: remove or download the video, open its slides,
 * start its practice. The lesson is first normalised, then flags derived from it decide which
 * sections appear. Download formats come from a lookup that runs once on mount, so its section
 * starts as a spinner and disappears if nothing is found. The sheet changes nothing itself: each
 * action calls an optional callback of the owner with the lesson or its uid.
 */
import { CoursePicture } from '@kovani/app/ui-components/composite/cardParts/CoursePicture';
import {
  readCourseItem,
  readSlides,
  WITH_ANNOTATIONS,
} from '@kovani/app/ui-components/composite/ZelraCourseItemCard/courseItem';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { SheetHandle } from '@kovani/app/ui-components/overlays/bottomSheet/SheetHandle';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span, Title } from '@kovani/app/ui-components/primitives/texts';
import { hostConstants } from '@kovani/platform/host';
import { readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { type ReactNode, useEffect, useState } from 'react';
import { SheetAction } from '../SheetAction';
import { ChoiceChips } from './ChoiceChips';
import { CuratedPractice } from './CuratedPractice';
import { DownloadSection } from './DownloadSection';
import {
  type CheckClassVersion,
  type DownloadChoices,
  type DownloadOption,
  findDownloadChoices,
} from './downloadChoices';

/** A PDF of a class's slides. */
export interface PdfOption {
  readonly url: string;
  readonly type: string;
  readonly lesson_title: string;
}

interface Props<Lesson> {
  readonly showModal: boolean;
  /** A schedule item or a standalone class record. */
  readonly lesson: Lesson;
  /** The course's thumbnail. */
  readonly thumbnail?: string;
  /**
   * Called when the sheet is closed. The actions don't call it, so an owner that wants the sheet
   * gone after a choice must set showModal itself.
   */
  readonly toggleActionMenuModal: () => void;
  /**
   * Gets the lesson object exactly as it was passed in, not the normalised item.
   */
  readonly handleDownloadLesson?: (lesson: Lesson, option: DownloadOption, metaData: unknown) => void;
  readonly handleDownloadPDF?: (lesson: Lesson, option: PdfOption) => void;
  readonly removeFromDownloads?: (lessonUid: string) => void;
  readonly startPracticeClick?: (lesson: Lesson) => void;
  /** If omitted, every class counts as supported. */
  readonly fetchIsClassVersionSupported?: CheckClassVersion;
  readonly sendAppUpdateNudgeClickedEvent?: () => void;
  readonly isVideoHidden?: boolean;
  readonly isPDFHidden?: boolean;
}

/** The download options of a class. The parent must remount it for each lesson. */
export function LessonActionsSheet<Lesson extends UnknownRecord>(props: Props<Lesson>) {
  const { showModal, lesson, thumbnail, toggleActionMenuModal, isVideoHidden, isPDFHidden } = props;
  // A schedule item keeps the class under properties, while a standalone record is the class
  // itself. Falling back to the lesson gives both the same shape: { rank: 4, properties: { name:
  // 'Friction' } } and { name: 'Friction' } both yield the name "Friction".
  const properties = readRecord(lesson.properties ?? lesson);
  // The outer fields are kept, since a schedule item has its rank and download_state there and not
  // in properties.
  const item = readCourseItem({ ...lesson, properties });
  const isDownloaded = item.downloadState === T.DOWNLOADED;
  // Governs removal as well as download, so a prerecorded class gets neither.
  const hasVideo = !isVideoHidden && !item.isPrerecorded;
  // The uid is withheld when there is nothing to download, which leaves the result undefined and
  // the section out.
  const downloadOptions = useDownloadChoices(
    hasVideo && !isDownloaded ? item.uid : '',
    props.fetchIsClassVersionSupported,
  );

  // The two names prefer different fields. With the title "A" and the name "B", the sheet is
  // headed "A" and its files carry "B"; if one of them is missing, both use the other.
  const title = readText(properties.title) || readText(properties.name);
  const lesson_title = readText(properties.name) || title;
  const slides = readSlides(properties.slides_pdf).map((file) => ({ ...file, lesson_title }));
  // The annotated file comes first, then whichever is there. Without slides this is undefined and
  // hides the PDF section. A prerecorded class opens this file directly from the row; other
  // classes get a chip for each file instead.
  const firstFile = slides.find(({ type }) => type === WITH_ANNOTATIONS) ?? slides[0];
  const openPdf = (file: PdfOption) => props.handleDownloadPDF?.(lesson, file);

  // Practice has three cases: an undefined status shows no section, 0 offers to start, and any
  // other value counts as completed.
  return (
    <CustomBottomSheet
      hideBSHeader
      showBottomSheet={showModal}
      handleBSClose={toggleActionMenuModal}
      innerWrapperStyle={STYLES.sheet}
    >
      <KvView style={[STYLES.content, reachesScreenEdge() && STYLES.raised]}>
        <SheetHandle />
        <KvView style={STYLES.header}>
          <CoursePicture uri={thumbnail} />
          <KvView style={STYLES.texts}>
            <Title text={title} numberOfLines={2} ellipsizeMode="tail" style={STYLES.title} />
            <Span text={`Lesson ${item.rank || ''}`} />
          </KvView>
        </KvView>
        {hasVideo && isDownloaded && (
          <Section>
            <SheetAction
              icon="close"
              text="Remove from downloads"
              testId="remove_lesson"
              onPress={() => props.removeFromDownloads?.(item.uid)}
            />
          </Section>
        )}
        {downloadOptions && (
          <Section>
            <DownloadSection
              choices={downloadOptions}
              onChoose={(option, metaData) => props.handleDownloadLesson?.(lesson, option, metaData)}
              onPressUpdate={props.sendAppUpdateNudgeClickedEvent}
            />
          </Section>
        )}
        {!isPDFHidden && firstFile && (
          <Section>
            <SheetAction
              icon="pdf"
              text="Download PDF"
              onPress={item.isPrerecorded ? () => openPdf(firstFile) : undefined}
            />
            {!item.isPrerecorded && (
              <ChoiceChips
                testId="download_pdf"
                choices={slides.map((file) => ({ label: file.type, onPress: () => openPdf(file) }))}
              />
            )}
          </Section>
        )}
        {item.practiceStatus !== undefined && (
          <Section>
            <CuratedPractice
              isCompleted={item.practiceStatus !== 0}
              onPress={() => props.startPracticeClick?.(lesson)}
            />
          </Section>
        )}
      </KvView>
    </CustomBottomSheet>
  );
}

/**
 * The divider belongs to the section, so a section that is left out leaves no stray line behind.
 */
const Section = ({ children }: { readonly children: ReactNode }) => (
  <>
    <Divider />
    <KvView style={STYLES.section}>{children}</KvView>
  </>
);

/** Fetches the download choices once. Undefined without a uid or if there are none. */
function useDownloadChoices(lessonUid: string, check?: CheckClassVersion) {
  // Starts as loading when there is a uid, so the first render already shows the spinner. The
  // initial value is read on mount only.
  const [downloadOptions, setDownloadOptions] = useState<DownloadChoices | 'loading' | undefined>(
    lessonUid ? 'loading' : undefined,
  );
  // Lets the effect use the uid and the check without depending on them; otherwise an owner that
  // passes a new function on each render would start a new lookup each time.
  const find = useEffectEvent(() => findDownloadChoices(lessonUid, check));
  // Runs on mount only, which is why the sheet has to be remounted for another lesson: with a
  // changed uid it would keep showing the earlier formats.
  useEffect(() => {
    let isOpen = true;
    // An answer that arrives after the sheet is gone is dropped.
    find().then((found) => isOpen && setDownloadOptions(found));
    return () => {
      isOpen = false;
    };
  }, []);
  return downloadOptions;
}

/** Without system buttons below it, the sheet reaches the bottom edge of the screen. */
function reachesScreenEdge(): boolean {
  // Either kind of button is enough to keep the sheet off the edge, so the extra bottom padding is
  // added only if both are absent.
  const { hasNavBar, hasHardwareMenu } = hostConstants();
  return !hasNavBar && !hasHardwareMenu;
}

const STYLES = {
  sheet: { minHeight: 0 },
  content: { paddingVertical: T.SPACING_TINY },
  raised: { paddingBottom: T.SPACING_MEDIUM },
  header: { flexDirection: 'row', gap: T.SPACING_SMALL, padding: T.SPACING_SMALL },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  title: { fontFamily: T.AVERTA_FONT_SEMI_BOLD },
  section: { paddingVertical: T.SPACING_TINY },
} as const;
