// Small files that a first screen needs and later ones share. They come with the app: each file fetched by itself costs a slow phone's start 5 ms.
import '../agenda/agenda/agenda-start';
import '../agenda/agenda/agenda-taps';
import '../appointments/event-look';
import '../core/changes';
import '../core/reading';
import '../core/title-case';
import '../device/file-input';
import '../device/social-sign-in';
import '../live/phone-calls.service';
import '../ui/lists/empty-state/empty-state.component';
import '../ui/lists/expandable/expandable.component';
import '../ui/lists/load-failed/load-failed.component';
import '../ui/bars/movable.directive';
import '../ui/lists/piecemeal';
import '../ui/lists/skeleton-list/skeleton-list.component';
import '../ui/bars/tab-keys.directive';
