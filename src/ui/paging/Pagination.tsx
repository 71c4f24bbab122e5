import { Button, type ButtonType } from '../button/Button';
import { IconButton } from '../button/IconButton';
import { pressable } from '../button/pressable';
import { classes } from '../classes';
import { Text, useMessage } from '../text';
import { pageLinks } from './pageLinks';
import './pagination.css';

export interface PaginationProps {
  page?: number;
  pages?: number;
  onPageChange: (page: number) => void;
  /** How many pages are offered around the current one. */
  maxLinkRange?: number;
  /** How many are offered at either end. */
  maxMarginLinks?: number;
  buttonStyle?: ButtonType;
  centered?: boolean;
  id?: string;
}

/** The pages of a list. Where there is no room for their numbers, the current one stands between the arrows. */
export function Pagination({
  page = 1,
  pages = 1,
  onPageChange,
  maxLinkRange = 2,
  maxMarginLinks = 3,
  buttonStyle = 'tertiary',
  centered = false,
  id,
}: PaginationProps) {
  const say = useMessage();
  const [isFirst, isLast] = [page <= 1, page >= pages];
  return (
    <nav
      id={id}
      className={classes('pagination', centered && 'pagination--centered')}
      aria-label={say('aria-label.pagination')}
    >
      <Button look={buttonStyle} size="small" disabled={isFirst} onClick={() => onPageChange(1)}>
        <Text id="pagination.first" />
      </Button>
      <IconButton
        icon="arrow-left"
        size="small"
        label={say('buttons.previous')}
        disabled={isFirst}
        onClick={() => onPageChange(page - 1)}
      />
      {pageLinks(pages, page, maxLinkRange, maxMarginLinks).map((link, index) =>
        link === 'break' ? (
          // biome-ignore lint/suspicious/noArrayIndexKey: a break has no name but its place
          <span key={`break-${index}`} className="pagination__break" aria-hidden="true">
            …
          </span>
        ) : (
          <button
            key={link}
            type="button"
            className="pagination__page"
            aria-current={link === page ? 'page' : undefined}
            {...pressable({ disabled: link === page, onClick: () => onPageChange(link) })}
          >
            {link}
          </button>
        ),
      )}
      <IconButton
        icon="arrow-right"
        size="small"
        label={say('buttons.next')}
        disabled={isLast}
        onClick={() => onPageChange(page + 1)}
      />
      <Button look={buttonStyle} size="small" disabled={isLast} onClick={() => onPageChange(pages)}>
        <Text id="pagination.last" />
      </Button>
    </nav>
  );
}
