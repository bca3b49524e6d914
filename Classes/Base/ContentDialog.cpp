/*
 * Fills a board with a title, a wrapped text and one closing button, and leaves entering the scene
 * to the caller.
 */
#include "Classes/Base/ContentDialog.h"
#include "Classes/Service/LanguageService.h"

ContentDialog::ContentDialog(const std::string& title, const std::string& content)
{
    initWithTitle(title, false);
    createContentText(content, 120);
    createDefaultButton(LanguageService::getText("好的"), leaveAtOnce(), -180, 0.9f);
}

ContentDialog* ContentDialog::create(const std::string& title, const std::string& content)
{
    return make<ContentDialog>(title, content);
}
