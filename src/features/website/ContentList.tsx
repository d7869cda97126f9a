/*
 * Draws one card per item with buttons to publish, archive or delete it, and runs those changes
 * through the setStatus and remove functions it is given. The caller decides what the items are
 * and how they are described, so the same list serves different kinds of content. A change of
 * status runs straight from its button, while a deletion first opens a sheet that asks for a
 * reason. Both changes are given a lookUp built on the list query, by which their effect can be
 * recognised in the list.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { SiteContentStatus } from '@/client/endpoints/cms';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { LongList } from '@/ui/LongList';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Row, type RowProps } from '@/ui/Row';
import { goneFrom, standsIn, type ListQuery } from '@/ui/schoolLists';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { StatusPill } from './StatusPill';

/**
 * The least an item must have. The generic Item keeps the caller's fuller type, so detailOf,
 * onEdit and children receive it without a cast.
 */
interface Content {
  id: string;
  title: string;
  status: SiteContentStatus;
}

type ContentListProps<Item extends Content> = Pick<RowProps, 'icon' | 'hue'> & {
  /**
   * These are the items drawn; list below is what the two changes consult, so both must speak of
   * the same content.
   */
  items: readonly Item[];
  list: ListQuery<Item>;
  detailOf: (item: Item) => string;
  onEdit: (item: Item) => void;
  setStatus: (id: string, body: { status: SiteContentStatus }) => Promise<unknown>;
  remove: (id: string, reason: string) => Promise<unknown>;
  /** What is said where one is deleted. */
  deletion: { description: string; placeholder: string; done: string };
  /** A button of its own that an item has in front of the others. */
  children?: (item: Item) => ReactNode;
};

/** Articles or events, each with the ways to show it on the website, to take it off and to delete it. */
export function ContentList<Item extends Content>({
  items,
  list,
  detailOf,
  onEdit,
  setStatus,
  remove,
  deletion,
  children,
  ...icon
}: ContentListProps<Item>) {
  const mayDelete = useCan()('cms:delete');
  // Holds the item whose deletion is being asked about, so one sheet outside the list serves all
  // the rows.
  const deleting = useSheet<Item>();
  // What the buttons offer follows from the list, so they wait until it has been read again.
  const change = useChange(({ id, status }: Pick<Content, 'id' | 'status'>) => setStatus(id, { status }), {
    about: ({ id }) => id,
    lookUp: standsIn(list, (item, { id, status }) => item.id === id && item.status === status),
    touches: [['cms']],
    waits: true,
    done: 'Updated',
    failed: 'Not updated',
  });
  // A deletion counts as found by the item's absence from the list, where a change of status is
  // found by the item standing there with the new status.
  const deletes = useChange(({ id, reason }: { id: string; reason: string }) => remove(id, reason), {
    about: ({ id }) => id,
    lookUp: goneFrom(list),
    touches: [['cms']],
    done: deletion.done,
  });
  return (
    <>
      <LongList items={items}>
        {item => {
          const { id, title, status } = item;
          // Anything not published, whether a draft or archived, offers Publish. Delete is offered
          // only in that state too, so a live item has to be archived before it can be deleted.
          // The one change object is shared by the rows, so while it is busy the Publish and
          // Archive buttons of all of them are disabled.
          const isLive = status === 'PUBLISHED';
          return (
            <View style={{ paddingBottom: space.md }}>
              <Card padded={false}>
                <Row
                  {...icon}
                  title={title}
                  detail={detailOf(item)}
                  accessory={<StatusPill status={status} />}
                  onPress={() => onEdit(item)}
                  below={
                    <ButtonPair>
                      {children?.(item)}
                      <Button
                        compact
                        variant={isLive ? 'outline' : 'tinted'}
                        label={isLive ? 'Archive' : 'Publish'}
                        disabled={change.busy}
                        onPress={() => change.run({ id, status: isLive ? 'ARCHIVED' : 'PUBLISHED' })}
                      />
                      {mayDelete && !isLive && (
                        <Button
                          compact
                          variant="destructive"
                          label="Delete"
                          onPress={() => deleting.open(item)}
                        />
                      )}
                    </ButtonPair>
                  }
                />
              </Card>
            </View>
          );
        }}
      </LongList>
      {deleting.show(({ id, title }, close) => (
        <ReasonSheet
          onClose={close}
          title={`Delete “${title}”`}
          description={deletion.description}
          confirmLabel="Delete it"
          destructive
          placeholder={deletion.placeholder}
          onConfirm={reason => deletes.send({ id, reason })}
        />
      ))}
    </>
  );
}
