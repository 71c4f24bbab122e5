import { type DragEvent, useRef } from 'react';

const closest = (target: EventTarget, selector: string) =>
  target instanceof Element ? target.closest<HTMLElement>(selector) : null;

/**
 * Lets people be dragged from room to room. It listens once, around all rooms, and marks the elements themselves: while
 * somebody is held nothing is drawn anew, however many people and rooms there are.
 */
export function useDragging(move: (person: number, place: number) => void) {
  const held = useRef<HTMLElement>(null);
  const over = useRef<HTMLElement>(null);
  const point = (room: HTMLElement | null) => {
    if (over.current === room) return;
    over.current?.removeAttribute('data-over');
    room?.setAttribute('data-over', '');
    over.current = room;
  };
  const end = () => {
    point(null);
    held.current?.removeAttribute('data-held');
    held.current = null;
  };
  return {
    onDragStart(event: DragEvent) {
      const person = closest(event.target, '[data-person]');
      if (!person) return;
      held.current = person;
      event.dataTransfer.effectAllowed = 'move';
      // without data some browsers drag nothing
      event.dataTransfer.setData('text/plain', person.textContent ?? '');
      // the picture under the pointer is taken first
      requestAnimationFrame(() => held.current?.setAttribute('data-held', ''));
    },
    onDragOver(event: DragEvent) {
      if (!held.current) return;
      const room = closest(event.target, '[data-room]');
      if (room) event.preventDefault();
      point(room);
    },
    onDrop(event: DragEvent) {
      const person = held.current?.dataset.person;
      const room = closest(event.target, '[data-room]')?.dataset.room;
      if (!person || room === undefined) return;
      event.preventDefault();
      end();
      move(Number(person), Number(room));
    },
    onDragEnd: end,
  };
}
