import type CourseList from '@kovani/app/models/course/CourseList';
import { CardLink } from '@kovani/app/ui-components/composite/cardParts/CardLink';
import { ContentCard } from '@kovani/app/ui-components/composite/cards/ContentCard';
import { ListPicture } from '@kovani/app/ui-components/composite/ListPicture';
import { Title } from '@kovani/app/ui-components/primitives/texts';
import { ProgressBar } from '@kovani/app/ui-components/status/ProgressBar';
import { SMALL_CARD, SMALL_CARD_TITLE } from './smallCard';

type ListWithProgress = CourseList & { readonly progress_percentage?: number };

interface Props {
  readonly list: ListWithProgress;
  readonly onPress?: (list: CourseList) => void;
}

/** A card for one of the learner's lists. */
export class MyLibraryListItemCard extends ContentCard<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'my_library_list_item_card', 'Component Name': 'MyLibraryListItemCard' };
  }

  private readonly open = () => this.props.onPress?.(this.props.list);

  override render() {
    const { list } = this.props;
    return (
      <CardLink onPress={this.open} style={SMALL_CARD}>
        <ListPicture isBig list={list} />
        {list.progress_percentage ? (
          <ProgressBar strokeWidth={4} fillPercentage={list.progress_percentage} />
        ) : null}
        <Title text={list.name} numberOfLines={2} style={SMALL_CARD_TITLE} />
      </CardLink>
    );
  }
}
